import { readCallInfo, removeCallInfo, writeCallInfo } from '@/config/vocabulary/call-info';
import { isString } from '@/foundation/guards';
import { DescType } from '../api/enums';
import type { AttachInput, UpdateEventInput } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { repeatChange } from '../merge/repeat-change';

const getFileKey = ({ shareID, url, filename }: AttachInput) => shareID || url || filename;

/**
 * For a change of all times of a series. Files and text come whole, as the person wants them for the time that is open,
 * `seen` before. A time that has others gets only the files that were added or taken off, and keeps its text when nothing
 * but the code of a call has changed there.
 */
export function toInputOfTime(
  record: EventRecord,
  seen: EventRecord,
  input: UpdateEventInput,
): UpdateEventInput {
  const { attaches, description } = input;
  const own = { ...input };
  if (attaches) {
    own.attaches = repeatChange(record.attaches, { before: seen.attaches, after: attaches }, getFileKey);
  }
  if (isString(description) && removeCallInfo(description) === removeCallInfo(seen.description)) {
    const info = readCallInfo(description);
    own.description = info
      ? writeCallInfo(record.description, info, record.descType === DescType.HTML)
      : removeCallInfo(record.description);
    own.descType = undefined;
  }
  return own;
}
