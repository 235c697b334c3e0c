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
  AGENDA_AVATARS_ALL_SHOWN_AT,
  AGENDA_AVATARS_SHOWN,
  buildFullDayRow,
  buildTimedRow,
} from './build-rows';
export { getFullDayRows, getPastRows, getUpcomingRows } from './day-rows';
