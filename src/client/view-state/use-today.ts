import { addDays, isSameDay, startOfDay } from 'date-fns';
import { useEffect, useState } from 'react';
import { timezoneSettingsState } from '@/client/state';
import { toUserTimezone } from '@/config/user-time';

/**
 * Today in the user's zone; the same object for the whole day. A live one moves on at the user's midnight, which
 * need not be the device's, also for a page that was asleep over it.
 */
export function useToday(isLive = true): Date {
  const [today, setToday] = useState(() => toUserTimezone());

  useEffect(() => {
    let timer: number | undefined;
    function update(): void {
      const now = toUserTimezone();
      setToday((current) => (isSameDay(current, now) ? current : now));
      window.clearTimeout(timer);
      if (isLive) timer = window.setTimeout(update, startOfDay(addDays(now, 1)).getTime() - now.getTime());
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
