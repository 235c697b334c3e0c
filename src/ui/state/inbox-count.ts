import { createStateCell } from './state-cell';

/** How many invitations wait for an answer; nothing while that is not known. */
export const inboxCountAtom = createStateCell<number | null | undefined>(0);
