import { createStateCell } from '@/ui/state';

/** Those whose deletion is under way. The lists may show them again until the server is done. */
export const deletedCalendarUids = createStateCell<readonly string[]>([]);
