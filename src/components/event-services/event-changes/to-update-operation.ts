import type { MutationOptions } from '@apollo/client/core';
import type { SentChange } from '@/client/graphql';
import { type EventURI, type UpdateEventInput, writtenFormat } from '@/client/graphql/documents';
import {
  buildUpdateEventMutation,
  type EventChanges,
  type SavedValues,
  WHOLE_PARTS,
  type WholeParts,
} from '@/client/models';
import { type EventFormField, isEventBodyChanged, isStoredForm } from '@/components/form-model';
import { RecurrenceRange } from '@/config';
import { USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { type DateValue, ensureDate, shiftFromTimezone } from '@/foundation/dates';
import { createUuid } from '@/foundation/ids';
import { omitTypename } from '@/foundation/plain-data';
import { castIntervalToZone } from '../event-basics';
import { toConfroomsInput } from './event-inputs';

/** The event's fields as the form has them; what is left out stays as it is. */
interface EventBody extends Omit<UpdateEventInput, 'from' | 'to'> {
  from?: DateValue | null;
  to?: DateValue | null;
}

export interface UpdateEventRequest extends EventChanges {
  uri: EventURI;
  event: EventBody;
  ownTimes?: Pick<EventBody, 'from' | 'to' | 'fullDay'>;
  /** What stood there when the person changed it. A change that waits for the network needs it; the server does not. */
  seen?: WholeParts;
  /** The same for what it replaces. */
  base?: Pick<SavedValues, 'title' | 'location' | 'call' | 'confrooms'> &
    Pick<EventBody, 'from' | 'to' | 'fullDay'>;
  /** Without it everything counts as changed. */
  updatedFields?: readonly EventFormField[];
  /** Leave it out while the event's rooms are not known: an empty list releases them. */
  confrooms?: readonly string[] | null;
  /**
   * The same for every attempt at one save: by it the server knows a request again whose answer was lost. The second
   * half of a split series is called so, too.
   */
  saveId?: string;
  /** Fetches the views' events again even when there is nothing to send. */
  refetchAnyway?: boolean;
  context?: MutationOptions['context'];
  /** Gives what is to be sent by now, if anything: others may have gone on since the person's tap. */
  follow?: (change: SentChange) => Promise<SentChange | undefined>;
}

/** The text is empty when the request changes nothing. */
export function toUpdateOperation(request: UpdateEventRequest, userTimezone: string | undefined) {
  const { uri, event, updatedFields, recurrenceRange, confrooms } = request;
  const isSplit = Boolean(uri.recurrenceID) && recurrenceRange === RecurrenceRange.FOLLOWING;
  const newUID = isSplit ? (request.saveId ?? createUuid()) : undefined;
  // After a split the past keeps the old uid, and every change goes to the new series.
  const target = { ...uri, uid: newUID ?? uri.uid };
  const range = isSplit ? RecurrenceRange.ALL : recurrenceRange;
  // Reminders and colours have no range: named by an exception, they would change only that one.
  const recurrenceID = range === RecurrenceRange.ALL ? null : uri.recurrenceID;
  const hasBody = !updatedFields || isEventBodyChanged(updatedFields);
  const { ownTimes } = request;
  const sent = { ...event, reminders: request.reminders };
  const isWholeSent = WHOLE_PARTS.some((part) => sent[part] !== undefined);
  return {
    text: buildUpdateEventMutation({ ...request, event: hasBody ? event : undefined }),
    variables: omitTypename({
      newUID,
      oldUri: isSplit ? uri : null,
      uri: target,
      event: {
        ...event,
        ...getSentTimes(event, userTimezone),
        confrooms: confrooms === undefined ? undefined : toConfroomsInput(confrooms),
        ...(event.description !== undefined && writtenFormat),
      },
      seen: isWholeSent ? request.seen : undefined,
      base:
        hasBody && request.base
          ? { ...request.base, ...getSentTimes(request.base, userTimezone) }
          : undefined,
      recurrenceRange: uri.recurrenceID ? range : null,
      remindersInput: {
        event: target.uid,
        calendar: uri.calendar,
        reminders: request.reminders,
        recurrenceID,
      },
      calendarInput: {
        uid: target.uid,
        recurrenceID: uri.recurrenceID,
        oldCalendar: uri.calendar,
        newCalendar: request.newCalendar,
      },
      recurrenceInput: { recurrence: request.recurrence },
      turnInput: { recurrence: request.turnedRule },
      ownTimes: ownTimes && { ...ownTimes, ...getSentTimes(ownTimes, userTimezone) },
      colorInput: { eventURI: { ...target, recurrenceID }, color: request.color },
    }),
  };
}

function getSentTimes(
  event: Pick<EventBody, 'from' | 'to' | 'fullDay'>,
  userTimezone: string | undefined,
): { from?: string; to?: string } {
  if (!event.from || !event.to) return {};
  const times = { from: ensureDate(event.from), to: ensureDate(event.to) };
  // Casting such dates once more would move them by the device's offset.
  const isStored = event.fullDay && isStoredForm(times);
  const { from, to } = isStored
    ? times
    : castIntervalToZone({
        ...times,
        shouldCast: event.fullDay,
        zoneFn: shiftFromTimezone,
        tz: USE_USER_TIMEZONE_FOR_EVENT_DATES ? userTimezone : undefined,
      });
  return { from: from.toISOString(), to: to.toISOString() };
}
