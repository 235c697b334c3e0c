/*
 * Sorts the full-day events, then derives both forms of the area from that one order.
 */
import { useMemo } from 'react';
import { type GridEventData, useSortedGridEvents } from '@/components/views/grid';
import { groupEventsByDay, type WeekDay } from '../week-days';
import { type AllDayRow, packAllDayRows } from './pack-all-day-rows';

export interface FullDayLayout {
  /** For the open area. */
  rows: AllDayRow<GridEventData>[];
  /** For the collapsed one. */
  eventsPerDay: GridEventData[][];
}

export function useFullDayLayout(events: readonly GridEventData[], days: readonly WeekDay[]): FullDayLayout {
  const sorted = useSortedGridEvents(events);
  // Packing gives an event the first free row, so the order decides who sits on top. A new days
  // list recomputes both.
  return useMemo(
    () => ({
      rows: packAllDayRows(sorted, days),
      eventsPerDay: groupEventsByDay(sorted, days),
    }),
    [sorted, days],
  );
}
