import type { AttachInput, UpdateEventInput } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { repeatChange } from '../merge/repeat-change';
import { toTextOfTime } from './to-text-of-time';

const getFileKey = ({ shareID, url, filename }: AttachInput) => shareID || url || filename;

/**
 * For a change of all times of a series. Files and text come whole, as the person wants them for the time that is open,
 * `seen` before. Another one may have some of its own, and keeps them.
 */
export function toInputOfTime(
  record: EventRecord,
  seen: EventRecord,
  input: UpdateEventInput,
): UpdateEventInput {
  const { attaches } = input;
  return {
    ...input,
    ...toTextOfTime(record, seen, input),
    attaches:
      attaches && repeatChange(record.attaches, { before: seen.attaches, after: attaches }, getFileKey),
  };
}
