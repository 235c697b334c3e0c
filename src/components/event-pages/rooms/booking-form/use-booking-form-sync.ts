/*
 * Carries changes made in the booking form over to the event form. Each kind of change has its own
 * debounced callback, so a burst of edits ends in one update with the last value. Most update
 * fields through `setState`, while guests are added and removed through the attendees' own
 * actions. The callbacks are built once and read the newest `setState` and calendars through a
 * ref; on unmount whatever still waits is flushed.
 */
import { debounce, difference } from 'es-toolkit';
import { useEffect, useState } from 'react';
import { textToHtml, useCalendars } from '@/client/models';
import { createAttendee, deleteAttendee, selectSelectedAttendees } from '@/components/attendees';
import { type EventFormState, getLocalStart, type SetEventFormState } from '@/components/form-model';
import {
  BOOKING_FORM_SET_STATE_DEBOUNCE_TIMEOUT,
  FORMATTED_EVENT_DESCRIPTION_ENABLED,
} from '@/config/constants';
import { useLatestRef } from '@/foundation/state/react';
import { normalizeEmail } from '@/foundation/text';
import { toFormEnd, toFormStart } from '../form-instants';
import { logBookingCalendarIdError } from '../intranet/booking-errors';
import { recurrenceFromRRule, type SeriesRecord } from '../intranet/series-record';
import type { BookingChangeCallbacks } from './booking-form';

/** The booking form knows only the guests that it was given: whoever has come to the event since was not taken out there. */
function createGuestsSync(given: readonly string[] = []) {
  // Normalized on both sides, so a different spelling of the same address is not taken for one
  // guest leaving and another coming.
  let before = given.map(normalizeEmail);
  return (emails: readonly string[] = []): void => {
    const invited = emails.map(normalizeEmail);
    // With a, b before and b, c now, a is removed and c is added; a guest d added in the calendar
    // meanwhile is in neither list and stays.
    const removed = difference(before, invited);
    void deleteAttendee(
      selectSelectedAttendees().filter(({ email }) => removed.includes(normalizeEmail(email))),
    );
    for (const email of difference(invited, before)) void createAttendee({ email });
    // The next call compares with this list, so a guest is not added twice. A call without a list
    // counts as an empty one and removes those given before.
    before = invited;
  };
}

const afterPause = <A>(apply: (value: A) => void) => debounce(apply, BOOKING_FORM_SET_STATE_DEBOUNCE_TIMEOUT);

/** What is changed in the booking form reaches the event's form after a pause, or at the latest when it closes. */
export function useBookingFormSync(
  setState: SetEventFormState | undefined,
  invitedUsers: readonly string[] | undefined,
): BookingChangeCallbacks {
  const latest = useLatestRef({ setState, calendars: useCalendars().calendars });

  // Made in a state initializer, so the timers and the remembered guests outlive re-renders;
  // `invitedUsers` is read on the first render only.
  const [callbacks] = useState(() => {
    const change = (getFields: (state: EventFormState) => Partial<EventFormState>) =>
      latest.current.setState?.((state) => ({ ...state, ...getFields(state) }));
    // Kept in a variable because the series callback has to flush it.
    const onStartChange = afterPause((start: Date) =>
      change(({ fullDay }) => ({ from: toFormStart(start, fullDay) })),
    );
    return {
      onInvitedUsersChange: afterPause(createGuestsSync(invitedUsers)),
      onTitleChange: afterPause((title?: string) => change(() => ({ title: title ?? '' }))),
      onVideoConferenceLinkChange: afterPause((link?: string) => change(() => ({ call: link ?? '' }))),
      onCommentChange: afterPause((comment?: string) => {
        const text = comment ?? '';
        change(() => ({ description: FORMATTED_EVENT_DESCRIPTION_ENABLED ? textToHtml(text) : text }));
      }),
      onSeriesChange: afterPause((series?: SeriesRecord | null) => {
        // The rule follows the start: before that, a moved series would seem to have another one.
        onStartChange.flush();
        change((state) => ({
          recurrence: recurrenceFromRRule(series, {
            recurrence: state.recurrence,
            start: getLocalStart(state),
          }),
        }));
      }),
      onCalendarIdChange: afterPause((uid: string) => {
        // A calendar that is not among the user's is logged, and the event keeps the one it has.
        const calendar = latest.current.calendars.find((each) => each.uid === uid);
        if (calendar) change(() => ({ calendar }));
        else logBookingCalendarIdError();
      }),
      onStartChange,
      onEndChange: afterPause((end: Date) => change(({ fullDay }) => ({ to: toFormEnd(end, fullDay) }))),
    };
  });

  useEffect(
    () => () => {
      for (const callback of Object.values(callbacks)) callback.flush();
    },
    [callbacks],
  );
  return callbacks;
}
