// The one way into the planner's code, and only by `import()`: it brings a request cache that nothing else needs.
export { bookingQueries, ConfroomsBookingPlanner } from '@/booking';
export { describeLostRoomsOf } from './describe-lost-rooms';
export { takeBookedRooms } from './take-booked-rooms';
