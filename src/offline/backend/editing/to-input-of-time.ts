import { readCallInfo, removeCallInfo, writeCallInfo } from '@/config/vocabulary/call-info';
import { getFileKey } from '@/config/vocabulary/file-key';
import { type EveryMember, type ListName, mergeList } from '@/foundation/plain-data';
import { DescType } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';

type Text = Pick<EventRecord, 'description' | 'descType'>;

const isHtml = ({ descType }: Text) => descType === DescType.HTML;

/** What a text says besides a call's code, in whatever format. As plain text, a link may stand there with its address. */
function readWords(text: Text): string {
  const said = removeCallInfo(text.description);
  const plain = isHtml(text) ? said.replace(/<[^<>]*>/g, ' ').replace(/&#?\w+;/g, '&') : said;
  return plain.replace(/https?:\/\/\S+|[^\p{L}\p{N}]+/gu, '');
}

function withCodeOf(source: Text, text: Text): string {
  const [code, own] = [source, text].map(({ description }) => readCallInfo(description));
  if (code?.join() === own?.join()) return text.description;
  return code ? writeCallInfo(text.description, code, isHtml(text)) : removeCallInfo(text.description);
}

/**
 * For one time of a series of which all are changed. The text comes with the code of its call, as both are in the time that
 * the person has `seen`. Another one may have a text or a call of its own: a new call leaves it the text, and a new text the
 * call's code.
 */
function toTextOfTime(
  record: EventRecord,
  seen: EventRecord,
  { description, descType, call }: UpdateEventInput,
): Pick<UpdateEventInput, 'description' | 'descType'> {
  const isNewCall = call !== undefined;
  const written = { description: description ?? seen.description, descType: descType ?? seen.descType };
  if (!isNewCall && description === undefined) return { description: undefined, descType: undefined };
  // The form may write the same text in another format than it was stored in.
  const isSameText = isNewCall && readWords(written) === readWords(seen);
  const hasOwnText = removeCallInfo(record.description) !== removeCallInfo(seen.description);
  const text = isSameText && hasOwnText ? record : written;
  const code = isNewCall || record.call === seen.call ? written : record;
  return { description: withCodeOf(code, text), descType: text.descType };
}

/**
 * For a change of all times of a series. Files and text come whole, as the person wants them for the time that is open,
 * `seen` before. Another one may have some of its own, and keeps them.
 */
export function toInputOfTime(
  record: EventRecord,
  seen: EventRecord,
  input: UpdateEventInput,
): UpdateEventInput {
  const { attaches, confrooms } = input;
  const lists: EveryMember<Pick<UpdateEventInput, ListName<UpdateEventInput>>> = {
    attaches: attaches && [...mergeList(seen.attaches, attaches, record.attaches, { getKey: getFileKey })],
    confrooms,
  };
  return { ...input, ...toTextOfTime(record, seen, input), ...lists };
}
