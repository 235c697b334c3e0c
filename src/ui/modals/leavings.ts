import { createSubject } from '@/foundation/state';

/** The user gives up what the page holds: a save that still waits for something there must not go any more. */
export const leavings = createSubject<void>();
