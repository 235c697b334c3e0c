import { useSyncExternalStore } from 'react';
import { DAYS_IN_WEEK } from '@/foundation/dates';
import { listen } from '@/foundation/functions';

const WEEKS = 53;
const startYear = new Date().getFullYear();

/**
 * Nothing tells of a new zone. Before somebody chooses a time or types, though, they come back, or touch the screen: what
 * they do must not draw the old dates by the new clock.
 */
const OCCASIONS = ['visibilitychange', 'focus', 'pointerdown', 'beforeinput'] as const;
/** For those who only look at it. */
const LOOK_AGAIN_MS = 5000;

function subscribe(onChange: () => void): () => void {
  const stopListening = listen(window, OCCASIONS, onChange, { capture: true });
  const timer = window.setInterval(onChange, LOOK_AGAIN_MS);
  return () => {
    stopListening();
    window.clearInterval(timer);
  };
}

/** Its offsets through a year tell one clock from another. The name of the zone would need a date format, which is slow to make. */
function readDeviceClock(): string {
  const offsets = Array.from({ length: WEEKS }, (_, week) =>
    new Date(startYear, 0, 1 + week * DAYS_IN_WEEK).getTimezoneOffset(),
  );
  return offsets.join();
}

/**
 * Another text once the device is in another zone, as after a flight. Dates that were made before show other times then,
 * so whoever shows some begins anew.
 */
export function useDeviceClock(): string {
  return useSyncExternalStore(subscribe, readDeviceClock);
}
