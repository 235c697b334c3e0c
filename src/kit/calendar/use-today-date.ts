/*
 * Holds the current date in state and, while live, renews it from a timer set for the next
 * midnight and whenever the page becomes visible.
 */
import { useEffect, useState } from 'react';
import { listen } from '../platform/dom';
import { addDays, isSameDay } from './calendar-dates';

/** Today; with the live flag it moves on at midnight, also for a page that was asleep over it. */
export function useTodayDate(isLive = true): Date {
  const [today, setToday] = useState(() => new Date());

  useEffect(() => {
    if (!isLive) return;
    let timer: number;
    const waitForMidnight = () => {
      const midnight = addDays(new Date(), 1);
      midnight.setHours(0, 0, 0, 0);
      // Returning to the page also leads here, so the older timer goes first and one stays
      // pending.
      window.clearTimeout(timer);
      timer = window.setTimeout(update, midnight.getTime() - Date.now());
    };
    const update = () => {
      const now = new Date();
      // Within the same day the old object stays, so React has nothing to draw anew.
      setToday((current) => (isSameDay(current, now) ? current : now));
      waitForMidnight();
    };
    update();
    const stopListening = listen(document, 'visibilitychange', () => {
      if (document.visibilityState === 'visible') update();
    });
    return () => {
      window.clearTimeout(timer);
      stopListening();
    };
  }, [isLive]);

  return today;
}
