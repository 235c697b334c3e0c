import type { Attach } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { repeatChange } from '../merge/repeat-change';

const getKey = ({ shareID, url, filename }: Attach) => shareID || url || filename;

/**
 * For all times of a series. The files come as one list, that of the time which the person has seen; another one may
 * have some of its own, and gets only what was added or taken off.
 */
export function filesPatch(seen: readonly Attach[], files: readonly Attach[]) {
  return (record: EventRecord): EventRecord => ({
    ...record,
    attaches: repeatChange(record.attaches, { before: seen, after: files }, getKey),
  });
}
