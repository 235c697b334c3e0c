/** How free a room is over all dates of an event. */
export const ConfroomStatus = { FREE: 'free', BUSY: 'busy', PARTIALLY_FREE: 'partially-free' } as const;
export type ConfroomStatus = (typeof ConfroomStatus)[keyof typeof ConfroomStatus];
