import type { ApolloClient } from '@apollo/client/core';
import { pick } from 'es-toolkit';
import { type EventClient, learnUserTimezone, WHOLE_PARTS } from '@/client/models';
import type { EventUpdateInput } from '@/components/event-form';
import { type UpdateEventRequest, updateEvent } from '@/components/event-services';
import type { EventFormState, EventSave } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { ensureDate } from '@/foundation/dates';
import { checkRule } from '../../to-recurrence-input';
import { changeSeries, toInstant } from './change-series';
import { prepareUpdate } from './prepare-update';

/** Whether a change means more than the time that is open. */
export const isForOthers = (range?: RecurrenceRange | null) =>
  range === RecurrenceRange.ALL || range === RecurrenceRange.FOLLOWING;

/** For a further attempt at the same save: by now the series may be what the first one has made of it. */
const requests = new WeakMap<EventSave, UpdateEventRequest>();

/** At once unless the series has to be asked for. */
export function toRequest(
  client: EventClient,
  save: EventSave,
): UpdateEventRequest | Promise<UpdateEventRequest> {
  const { seen: base, shown: edited, recurrenceRange, saveId, refetchAnyway } = save;
  const { event, updatedFields = [] } = prepareUpdate(base, edited);
  const input: EventUpdateInput = { ...event, recurrenceRange };
  const seen = pick(base, WHOLE_PARTS);
  const saved = pick(base, ['title', 'location', 'call', 'from', 'to', 'fullDay', 'confrooms']);
  const common = { updatedFields, refetchAnyway, saveId, seen, base: saved };
  const isAlone = Boolean(base.recurrenceID) && !isForOthers(recurrenceRange);
  if (event.event.from && !isAlone) checkRule(edited);
  const isSeries = Boolean(base.recurrenceID) || base.recurrence.freq !== 'never';
  if (!isSeries) return { ...input, ...common };
  if (isAlone) {
    // One time of a series has no rule of its own.
    const { recurrence: _recurrence, ...occurrence } = input;
    return { ...occurrence, ...common };
  }
  const isRuleChosen = updatedFields.includes('recurrence');
  return changeSeries(client, input, { base, edited, isRuleChosen }).then((series) => ({
    ...series,
    ...common,
  }));
}

/**
 * Saves what a person made of an event; rejects with what the server or the network said. Gives the event as it is
 * called from now on: after a change of "this and the following" it belongs to another series. That is the base of the
 * next save.
 */
export async function sendUpdate(
  client: ApolloClient<object>,
  save: EventSave,
  road?: Pick<UpdateEventRequest, 'context' | 'follow'>,
): Promise<EventFormState> {
  // A rule names its days by the clocks of the account.
  if (save.shown.recurrence.freq !== 'never') await learnUserTimezone(client);
  const request = requests.get(save) ?? (await toRequest(client, save));
  requests.set(save, request);
  const answer = await updateEvent(client, { ...request, ...road });
  return toSaved(save, request, Boolean(answer));
}

/** What the occurrence is called after a change of the others with it, too. */
function getRecurrenceID({ recurrenceID }: EventFormState, request: UpdateEventRequest): string | null {
  const { from, fullDay } = request.event;
  if (request.recurrence === null) return null;
  return from ? toInstant(ensureDate(from), Boolean(fullDay)) : recurrenceID;
}

function toSaved(
  { seen: base, shown: edited, saveId }: EventSave,
  request: UpdateEventRequest,
  isSent: boolean,
): EventFormState {
  const saved = {
    ...edited,
    attendees: edited.attendees.map(({ isReInvited: _isReInvited, ...attendee }) => attendee),
    deletedAttendees: [],
  };
  if (!base.recurrenceID || !isSent) return saved;
  const { recurrenceRange } = request;
  if (!isForOthers(recurrenceRange)) return { ...saved, recurrence: base.recurrence };
  const uid = recurrenceRange === RecurrenceRange.FOLLOWING ? saveId : edited.uid;
  return { ...saved, uid, recurrenceID: getRecurrenceID(base, request) };
}
