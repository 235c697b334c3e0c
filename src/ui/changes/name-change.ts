import { formatDayMonth } from '@/config/date-texts';
import { toLocalDate } from '@/foundation/dates';
import type { Reach } from './reach';

export interface ChangedTime {
  from: Date;
  fullDay: boolean;
}

/** All times of a series have its title: where a change is about one of them, its day belongs to the name. */
export function nameChange(title: string, { first, last }: Reach, { from, fullDay }: ChangedTime): string {
  return title && first === last ? `${title}, ${formatDayMonth(toLocalDate(from, fullDay))}` : title;
}
