import { type EventTimes, isFullDayEventOnDate } from '@/client/models';
import type { WeekDay } from '../week-days';

interface AllDayRowItem<E> {
  data: E;
  /** Counted from 1, as the lines of a CSS grid are. */
  columnStart: number;
  columnsSpan: number;
}

export type AllDayRow<E> = readonly AllDayRowItem<E>[];
type Days = readonly Pick<WeekDay, 'day'>[];

function countEventDays(event: EventTimes, days: Days): number {
  return days.filter(({ day }) => isFullDayEventOnDate(event, day)).length;
}

/** By columns, not by instants: two long events that meet at noon still need the same day. */
function insertIntoAllDayRow<E>(
  item: AllDayRowItem<E>,
  row: AllDayRow<E>,
): [row: AllDayRow<E>, placed: boolean] {
  const before = row.filter((other) => other.columnStart + other.columnsSpan <= item.columnStart);
  const after = row.filter((other) => other.columnStart >= item.columnStart + item.columnsSpan);
  return before.length + after.length === row.length ? [[...before, item, ...after], true] : [row, false];
}

/** Each event takes the first row that has its days free, or a new one. */
export function packAllDayRows<E extends EventTimes>(sortedEvents: readonly E[], days: Days): AllDayRow<E>[] {
  const rows: AllDayRow<E>[] = [];
  for (const event of sortedEvents) {
    const columnStart = days.findIndex(({ day }) => isFullDayEventOnDate(event, day)) + 1;
    if (columnStart === 0) continue;
    const item = { data: event, columnStart, columnsSpan: countEventDays(event, days) };

    for (let index = 0, placed = false; !placed; index++)
      [rows[index], placed] = insertIntoAllDayRow(item, rows[index] ?? []);
  }
  return rows;
}
