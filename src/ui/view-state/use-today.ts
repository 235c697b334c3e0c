import { useEffect, useState } from 'react';
import { getToday, toUserTimezone } from '@/config/user-time';
import { type CalendarDate, stepDays, toClockDate } from '@/foundation/dates';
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
      const day = getToday();
      setToday(day);
      window.clearTimeout(timer);
      const tomorrow = toClockDate(stepDays(day, 1));
      if (isLive) timer = window.setTimeout(update, tomorrow.getTime() - toUserTimezone().getTime());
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
