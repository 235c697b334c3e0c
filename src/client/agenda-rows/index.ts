export type {
  AgendaDayEntry,
  AgendaRow,
  AttendeesSummary,
  FullDayRow,
  RowEvent,
  TimedRow,
} from './agenda-row';
export {
  AGENDA_AVATAR_SIZE,
  buildFullDayRow,
  buildTimedRow,
  formatRowEnd,
  summarizeAttendees,
} from './build-rows';
export { getFullDayRows, getPastRows, getUpcomingRows } from './day-rows';
