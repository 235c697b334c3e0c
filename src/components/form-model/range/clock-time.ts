import { format, set } from 'date-fns';
import { HOURS_IN_DAY, MINUTES_IN_HOUR } from '@/foundation/dates';

export const formatTime = (date: Date) => format(date, 'HH:mm');

/** The reference's day at a typed time such as "9:30"; null for a text that is no time. */
export function parseTimeInput(text: string, reference: Date): Date | null {
  const [, hours, minutes] = /^(\d\d?):(\d\d?)$/.exec(text.trim())?.map(Number) ?? [];
  if (hours === undefined || minutes === undefined) return null;
  if (hours >= HOURS_IN_DAY || minutes >= MINUTES_IN_HOUR) return null;
  return set(reference, { hours, minutes, seconds: 0, milliseconds: 0 });
}
