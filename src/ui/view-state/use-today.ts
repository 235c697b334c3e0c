import { useEffect, useState } from 'react';
import { getNextMidnight, getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { timezoneSettingsState } from '@/ui/state';

/**
 * Today in the user's zone. A live one moves on at the user's midnight, which need not be the device's, also for a page
 * that was asleep over it.
 */
export function useToday(isLive = true): CalendarDate {
  const [today, setToday] = useState(getToday);

  useEffect(() => {
    let timer: number | undefined;
    function update(): void {
      setToday(getToday());
      window.clearTimeout(timer);
      if (isLive) timer = window.setTimeout(update, getNextMidnight().getTime() - Date.now());
    }
    update();
    const unsubscribe = timezoneSettingsState.subscribe(update);
    if (isLive) document.addEventListener('visibilitychange', update);
    return () => {
      window.clearTimeout(timer);
      unsubscribe();
      document.removeEventListener('visibilitychange', update);
    };
  }, [isLive]);

  return today;
}
