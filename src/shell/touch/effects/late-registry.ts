/** What screens do behind every other page. */
export const lateRegistry = {
  checkNotedBooking: async () =>
    (await import('@/components/event-pages/rooms/new-bookings')).checkNotedBooking(),
};
