import { RecurrenceRange } from '../api/enums';
import type { Calendar, PublicUser, ReactEventWithStatusInput } from '../api/schema.generated';
import type { EventTransaction } from '../editing/event-transaction';
import { patchAllChainOrSingleMatch } from '../editing/patch-chain-or-event';
import { createSeriesUid } from '../editing/split-series';
import { updateEvent } from '../editing/update-event';
import type { EventRecord } from '../events/event-record';
import { makeOid } from '../events/event-uri';
import { attendeeStatusPatch, reactionPatch, withoutOwnAnswers } from '../patches/attendee-patches';

interface People {
  user: PublicUser;
  defaultCalendar?: Calendar;
}

/** Somebody invited to one time of a series has no series to answer. */
async function chooseAnsweredRange(
  events: EventTransaction,
  { uid, calendar, recurrenceID, recurrenceRange }: ReactEventWithStatusInput,
): Promise<RecurrenceRange> {
  const isAlone = recurrenceID && !(await events.getEvent(makeOid(uid, calendar)));
  return isAlone ? RecurrenceRange.ONE : (recurrenceRange ?? RecurrenceRange.ALL);
}

/** Stores the user's answer to an invitation; with the default calendar, the event also takes over its reminders. */
export async function reactEvent(
  events: EventTransaction,
  input: ReactEventWithStatusInput,
  { user, defaultCalendar }: People,
): Promise<EventRecord> {
  const { uid, calendar, recurrenceID } = input;
  const recurrenceRange = await chooseAnsweredRange(events, input);
  const isFirstAnswer = recurrenceRange === RecurrenceRange.ALL && !input.recurrenceRange;
  // The copies of one event know each other by its uid, also after both were cut in two.
  const newSeriesUid = createSeriesUid();
  const answer = async (calendarUID: string, reaction: typeof reactionPatch) => {
    const series = await events.getEvent(makeOid(uid, calendarUID));
    const patch = reaction(input, user);
    return updateEvent(
      events,
      { uri: { eventUID: uid, calendarUID, recurrenceID }, recurrenceRange, input: {}, newSeriesUid },
      { reactEvent: isFirstAnswer ? withoutOwnAnswers(patch, { series, user, recurrenceID }) : patch },
    );
  };

  const changed = await answer(calendar, reactionPatch);
  // Others look up the answer in the calendar that is shared with them.
  const shared = await events.getMaybeSharedEvent({ eventUID: uid, recurrenceID });
  if (shared && shared.calendarID !== calendar) await answer(shared.calendarID, attendeeStatusPatch);

  if (!defaultCalendar) return changed;
  const changedUri = {
    eventUID: changed.uid,
    calendarUID: changed.calendarID,
    recurrenceID: changed.recurrenceID,
  };
  return patchAllChainOrSingleMatch(events, changedUri, [{ reminders: defaultCalendar.reminders ?? [] }]);
}
