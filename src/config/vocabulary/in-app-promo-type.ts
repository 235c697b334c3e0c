/**
 * The one in-app promotion value, with a type that admits nothing else.
 */
export const InAppPromoType = { EVENT_NOTE: 'event-note' } as const;
export type InAppPromoType = (typeof InAppPromoType)[keyof typeof InAppPromoType];
