export { bookingQueries } from './api/booking-query-client';
export { createBookingRequests } from './api/create-booking-requests';
export { createHttpClient } from './api/create-http-client';
export type { ApiConfig, CalendarEntry, Confroom, ConfroomOverlaps } from './api/records';
export { ConfroomsBookingPlanner } from './planner/confrooms-booking-planner';
export type { PlannerAttendee, PlannerProps, UserFreeBusy } from './planner/planner-props';
