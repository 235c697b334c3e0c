/*
 * Names the parts of the day and week views so that tests can find them. Fixed parts are plain
 * strings, while ids that depend on a day, a title or a counter are made by functions. Both tables
 * take event titles through the same function, so a title gives the same id in either view.
 */
import type { CalendarDate } from '@/foundation/dates';
import { createTestIdPrefixer } from '@/ui/test-attributes';

/**
 * Encoding keeps spaces and signs out of the id: "A b" becomes "title-A%20b". Events with equal
 * titles share an id, so a test that needs one of them must give it its own title.
 */
export function getTitleTestId(title: string): string {
  // Half of an emoji, as a title cut short may end with, cannot be encoded.
  return `title-${encodeURIComponent(title.replace(/\p{Surrogate}/gu, ''))}`;
}

export const DAY_VIEW_TEST_IDS = {
  view: () => 'day-view',
  container: (day: CalendarDate) => `grid-day-${day}`,
  currentTimeContainer: 'grid-day-current-time-container',
  currentTime: 'grid-day-current-time',
  timeLine: 'grid-day-time-line',
  fullDayHeader: 'grid-day-full-day-header',
  fullDayList: 'grid-day-full-day-list',
  fullDayCounter: 'grid-day-full-day-counter',
  prevDayButton: 'prev-day-button',
  nextDayButton: 'next-day-button',
  dateContainer: 'date-container',
  fullDayListItem: getTitleTestId,
  event: getTitleTestId,
  gridDayColumn: 'grid-day-column',
  callIcon: 'event-call-icon',
  backgroundCell: 'background-cell',
  viewDateTestId: 'grid-day-header-view-date',
  viewDateNameTestId: 'grid-day-header-view-date-name',
} as const;

export const WEEK_VIEW_TEST_IDS = {
  container: 'week-view',
  backgroundCell: 'background-cell',
  fullDayEventTitle: getTitleTestId,
  scrollContent: 'grid-week-scroll-content',
  gridRows: 'grid-week-rows',
  weekNumber: 'grid-week-number',
  fullDayContainer: 'grid-week-full-day-container',
  fullDayCounterTestId: createTestIdPrefixer('grid-week-full-day-counter'),
  currentTimeContainer: 'grid-week-current-time-container',
  currentTime: 'grid-week-current-time',
  timeLine: 'grid-week-time-line',
  column: 'grid-week-column',
} as const;
