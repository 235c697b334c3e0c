import type { SearchGroup, SearchPattern } from '@/storage/db';
import { AttendeeStatus } from '../api/enums';

/** Which events of an interval a query wants. */
export interface EventFilter {
  calendars: readonly string[];
  showDeclined?: boolean;
  /** Words of which the title or the description has to contain one. */
  pattern?: string;
}

export function toSearch({ calendars, showDeclined, pattern }: EventFilter): SearchGroup {
  const patterns: SearchPattern[] = [{ type: 'VALUE_IN', path: 'calendarID', available: calendars }];
  if (!showDeclined) {
    patterns.push({ type: 'VALUE_IN', path: 'status', available: [AttendeeStatus.DECLINED], not: true });
  }
  if (pattern) {
    const matches = ['title', 'description'].map(
      (path) => ({ type: 'NORM_LIKE', path, like: pattern }) as const,
    );
    patterns.push({ type: 'OR', patterns: matches });
  }
  return { type: 'AND', patterns };
}
