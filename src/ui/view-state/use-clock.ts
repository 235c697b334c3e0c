import { useEffect, useState } from 'react';
import { listen } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { timezoneSettingsState } from '@/ui/state';

/**
 * What the clock of the user's zone tells. It is read again after each pause, and when the page comes back to the screen:
 * a timer stands still while the phone sleeps. Without a pause it is read again only for another zone.
 */
export function useClock<T>(read: () => T, getPauseMs?: () => number): T {
  const [reading, setReading] = useState(read);
  const isLive = getPauseMs !== undefined;
  const follow = useLatestCallback(() => {
    const next = read();
    // Two dates of one second are not worth drawing anew.
    setReading((last) => (String(next) === String(last) ? last : next));
    return getPauseMs?.() ?? 0;
  });

  useEffect(() => {
    let timer: number | undefined;
    function update(): void {
      const pauseMs = follow();
      window.clearTimeout(timer);
      if (isLive) timer = window.setTimeout(update, pauseMs);
    }
    update();
    const unsubscribe = timezoneSettingsState.subscribe(update);
    const stopListening = isLive ? listen(document, 'visibilitychange', update) : undefined;
    return () => {
      window.clearTimeout(timer);
      unsubscribe();
      stopListening?.();
    };
  }, [isLive, follow]);

  return reading;
}
