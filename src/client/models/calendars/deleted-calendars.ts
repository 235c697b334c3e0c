import { createStoredChoice } from '@/ui/state';

/** After this, one whose page did not live to see its end is forgotten. */
const LONGEST_DELETION_MS = 5 * 60_000;

/**
 * Those whose deletion is under way. The lists may show them again until the server is done. Stored, since the form
 * of an event may stand in a web view of its own.
 */
export const deletedCalendarUids = createStoredChoice<readonly string[]>(
  'deletedCalendars',
  (text) => {
    const [storedAt, ...uids] = text.split(',');
    return Date.now() - Number(storedAt) < LONGEST_DELETION_MS ? uids : [];
  },
  [],
  { format: (uids) => [Date.now(), ...uids].join() },
);
