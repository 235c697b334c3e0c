import { type EventTimes, getDaySpan } from '@/client/models';
import type { WeekDay } from '../week-days';

interface AllDayRowItem<E> {
  data: E;
  /** Counted from 1, as the lines of a CSS grid are. */
  columnStart: number;
  columnsSpan: number;
}

export type AllDayRow<E> = readonly AllDayRowItem<E>[];

function isFreeFrom(row: AllDayRow<unknown>, column: number): boolean {
  const last = row[row.length - 1];
  return !last || last.columnStart + last.columnsSpan <= column;
}

/**
 * Each event takes the first row that has its days free, or a new one. By columns, not by instants: two long events
 * that meet at noon still need the same day.
 */
export function packAllDayRows<E extends EventTimes>(
  sortedEvents: readonly E[],
  days: readonly WeekDay[],
): AllDayRow<E>[] {
  const rows: AllDayRowItem<E>[][] = [];
  const firstDay = days[0]?.day;
  if (!firstDay) return rows;

  for (const event of sortedEvents) {
    const span = getDaySpan(event, firstDay);
    const first = Math.max(span.from, 0);
    const last = Math.min(span.to, days.length - 1);
    if (first > last) continue;
    const item = { data: event, columnStart: first + 1, columnsSpan: last - first + 1 };
    const row = rows.find((items) => isFreeFrom(items, item.columnStart));
    if (row) row.push(item);
    else rows.push([item]);
  }
  return rows;
}
