export { calendarSchema } from './calendar-schema';
