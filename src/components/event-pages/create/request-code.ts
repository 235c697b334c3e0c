/** What only a save needs. */
export { checkNotedBooking, noteBooking } from '../rooms/new-bookings';
export { createEventSender } from './create-event-sender';
export { learnCalendar } from './find-calendar';
export { reportCreated } from './report-created';
export { keepNewEvent, needsUserTimezone, sendNewEvent } from './send-new-event';
export { provideTasksCalendar } from './tasks-calendar';
