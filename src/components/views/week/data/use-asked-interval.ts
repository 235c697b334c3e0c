import { useState } from 'react';
import { countDays, type DayInterval } from '@/foundation/dates';
import { useDebouncedValue } from '@/ui/screen';

/** After a step of so many days, all that a wide window shows is still inside the strip that was left. */
const COVERED_STEP_DAYS = 7;

/**
 * The interval to ask for. After a short step the days in sight are at hand already, so they are shown first:
 * reading a month of events anew would hold up that frame for the sake of the strip's far end.
 */
export function useAskedInterval(interval: DayInterval): DayInterval {
  const [settled] = useDebouncedValue(interval);
  const [asked, setAsked] = useState(interval);
  const isCovered = Math.abs(countDays(interval.from, asked.from)) <= COVERED_STEP_DAYS;
  if (asked !== interval && (!isCovered || settled === interval)) setAsked(interval);
  return isCovered ? asked : interval;
}
