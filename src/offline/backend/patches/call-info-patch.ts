import { isString } from '@/foundation/guards';
import { readCallInfo, removeCallInfo, writeCallInfo } from '@/foundation/text';
import { DescType } from '../api/enums';
import type { EventRecord } from '../events/event-record';

/**
 * For all times of a series. Who makes a new call gets its code written into the text of the time that is open. Another
 * one may have a text of its own, and gets the code alone. Nothing when the text itself has changed.
 */
export function callInfoPatch(seen: string, text: string | null | undefined) {
  if (!isString(text) || removeCallInfo(text) !== removeCallInfo(seen)) return undefined;
  const info = readCallInfo(text);
  return (record: EventRecord): EventRecord => {
    const { description, descType } = record;
    const changed = info
      ? writeCallInfo(description, info, descType === DescType.HTML)
      : removeCallInfo(description);
    return { ...record, description: changed };
  };
}
