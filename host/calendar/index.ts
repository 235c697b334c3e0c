export { calendarService } from './calendar-service';
