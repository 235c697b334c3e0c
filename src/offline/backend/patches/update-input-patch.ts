import { isString } from '@/foundation/guards';
import type { EveryMember } from '@/foundation/plain-data';
import { DescType } from '../api/enums';
import type { UpdateEventInput } from '../api/schema.generated';
import type { EventRecord } from '../events/event-record';
import { isTimeOfDayChanged } from '../events/event-tests';
import { removeUndefinedDeep } from '../merge/remove-undefined-deep';
import { resetResponsesPatch } from './reset-responses-patch';

function toNote(note: UpdateEventInput['note']): EventRecord['note'] | undefined {
  if (note === undefined) return undefined;
  return note?.uid ? { uid: note.uid } : null;
}

/** Rooms come as ids, whose names only the server knows. */
type InputMember = Exclude<keyof UpdateEventInput & keyof EventRecord, 'confrooms'>;
type Members = Partial<EventRecord> & EveryMember<Partial<Pick<EventRecord, InputMember>>>;

/**
 * What the input says about the event, and nothing that it leaves out. A null clears what an event can do
 * without; elsewhere it counts as left out. A new place replaces the old one whole, with its coordinates.
 */
function toMembers(input: UpdateEventInput): Partial<EventRecord> {
  const { title, description, descType, call, location, note, confrooms } = input;
  return removeUndefinedDeep<Members>({
    title: isString(title) ? title : undefined,
    description: isString(description) ? description : undefined,
    from: input.from ?? undefined,
    to: input.to ?? undefined,
    fullDay: input.fullDay ?? undefined,
    timeReserved: input.timeReserved ?? undefined,
    attendeesCanInvite: input.attendeesCanInvite ?? undefined,
    attaches: input.attaches ?? undefined,
    chat: input.chat,
    payload: input.payload,
    call: call === null ? null : call?.url,
    location: location?.location,
    note: toNote(note),
    descType: descType ?? undefined,
    isDescriptionHTML: descType ? descType === DescType.HTML : undefined,
    hasConfrooms: confrooms ? confrooms.length > 0 : undefined,
    confrooms: confrooms ? [] : undefined,
  });
}

export function updateInputPatch(input: UpdateEventInput, timezone: string) {
  const members = toMembers(input);
  return (record: EventRecord): EventRecord => ({
    ...(isTimeOfDayChanged(record, input, timezone) ? resetResponsesPatch(record) : record),
    ...members,
  });
}
