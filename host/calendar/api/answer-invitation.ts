import {
  AttendeeStatus,
  attendeeStatusPatch,
  type EventUriInput,
  type EventWithCalendar,
  isSharedCalendarEvent,
  makeOid,
  RecurrenceRange,
  withoutOwnAnswers,
} from '@/offline/backend';
import { findRecords } from '../delivery/event-chain';
import type { ApiCall } from './api-call';
import type { OriginalEvent } from './original-event';

interface Answer extends EventUriInput {
  recurrenceRange?: RecurrenceRange | null;
  status: AttendeeStatus;
}

/** Without a range the whole series is answered; somebody invited to one time of it has no copy of the series. */
async function chooseRange(
  { account }: ApiCall,
  { uid, calendar, recurrenceID, recurrenceRange }: Answer,
): Promise<RecurrenceRange> {
  if (recurrenceRange) return recurrenceRange;
  const series = makeOid(uid, calendar);
  const hasSeries = (await findRecords(account, uid)).some(({ oid }) => oid === series);
  return recurrenceID && !hasSeries ? RecurrenceRange.ONE : RecurrenceRange.ALL;
}

/**
 * Writes a guest's answer into the organizer's event, from where it comes back to the guest's own copy. Answers that
 * copy.
 */
export async function answerInvitation(
  call: ApiCall,
  { organizer, record }: OriginalEvent,
  answer: Answer,
): Promise<EventWithCalendar | undefined> {
  const { world, account } = call;
  const { uid, calendar: calendarUid, recurrenceID, status } = answer;
  const recurrenceRange = await chooseRange(call, answer);
  const isFirstAnswer = recurrenceRange === RecurrenceRange.ALL && !answer.recurrenceRange;
  const user = { email: account.email };
  const series = (await findRecords(organizer, uid)).find(
    ({ recurrenceKind }) => recurrenceKind === 'master',
  );
  const attendee = attendeeStatusPatch({ status }, user);
  const answered = await organizer.backend.eventService.updateEventInternal(
    { uri: { eventUID: uid, calendarUID: record.calendarID, recurrenceID }, recurrenceRange, input: {} },
    { attendee: isFirstAnswer ? withoutOwnAnswers(attendee, { series, user, recurrenceID }) : attendee },
  );
  await world.deliver();

  const copies = (await findRecords(account, answered.uid)).filter((other) => !isSharedCalendarEvent(other));
  // Somebody invited to one time of a series has no copy of the series itself.
  const asked = makeOid(uid, calendarUid, recurrenceID);
  const copy =
    copies.find(({ recurrenceIdTs }) => recurrenceIdTs === answered.recurrenceIdTs) ??
    copies.find(({ oid }) => oid === asked);
  if (!copy) return undefined;
  const calendar = await account.backend.eventToCalendarService.getCalendarUnsafe(copy.calendarID);
  return { ...copy, calendar };
}

/** To throw an invitation away is to decline it. */
export async function declineInvitation(
  call: ApiCall,
  original: OriginalEvent,
  uri: EventUriInput & { recurrenceRange?: RecurrenceRange | null },
): Promise<EventWithCalendar | undefined> {
  const recurrenceRange =
    uri.recurrenceRange ?? (uri.recurrenceID ? RecurrenceRange.ONE : RecurrenceRange.ALL);
  const copy = await answerInvitation(call, original, {
    ...uri,
    recurrenceRange,
    status: AttendeeStatus.DECLINED,
  });
  if (copy && recurrenceRange === RecurrenceRange.ALL) {
    await call.account.backend.eventService.deleteEventInternal({
      uri: { eventUID: copy.uid, calendarUID: copy.calendarID },
      recurrenceRange,
    });
  }
  return copy;
}
