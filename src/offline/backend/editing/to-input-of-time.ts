import { getFileKey } from '@/config/vocabulary/file-key';
import { mergeList } from '@/foundation/plain-data';
import type { UpdateEventInput } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { toTextOfTime } from './to-text-of-time';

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
    attaches: attaches && [...mergeList(seen.attaches, attaches, record.attaches, { getKey: getFileKey })],
  };
}
