/*
 * Connects the form's time and the people in the store with the busy time query and the shared
 * view. Everybody is loaded when loading becomes possible, when the time moves or when the number
 * of saved attendees changes; single people are loaded and dropped through the returned callbacks.
 * Once nothing is loading, the answers go to the store together with the event's interval.
 */
import { useEffect, useMemo } from 'react';
import { useEventFormState, useFreeBusyContext } from '@/components/form-services';
import { Access, ATTENDEES_EXCEEDED_LIMIT } from '@/config';
import { getLocalInterval } from '@/foundation/dates';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, normalizeEmail, toEmailSet } from '@/foundation/text';
import { useSkipFirstEffect } from '@/ui/screen';
import { useFreeBusyQuery } from '../free-busy/use-free-busy-query';
import { fetchFreeBusySuccess, resetAttendeeStatus } from '../store/attendees-actions';
import {
  attendeesState,
  selectAttendeesCount,
  selectOrganizer,
  selectSelectedAttendees,
} from '../store/attendees-state';
import { isFreeBusyVisibleAttendee } from '../store/list-updaters';
import type { AttendeesFieldProps } from './attendees-field-props';
import { followOpenEvent } from './follow-open-event';

/** Keeps the attendees' busy times loaded for the form's time, and their statuses in step. */
export function useFieldFreeBusy(
  { currentFormState: form, mode, access }: AttendeesFieldProps,
  { userEmail, isLoaded }: { userEmail: string; isLoaded: boolean },
) {
  const query = useFreeBusyQuery();
  const view = useFreeBusyContext();
  const { openEvent, initialFormState: saved, setIsExceededAttendeesLimit } = useEventFormState();
  const organizer = useGlobalStateSelector(selectOrganizer);
  const selected = useGlobalStateSelector(selectSelectedAttendees);
  // Above the limit nobody's busy time is looked up.
  const isOverLimit = useGlobalStateSelector(selectAttendeesCount) > ATTENDEES_EXCEEDED_LIMIT;
  useEffect(() => setIsExceededAttendeesLimit(isOverLimit), [isOverLimit, setIsExceededAttendeesLimit]);

  // A `Date` is compared by identity, so the memo below depends on milliseconds. A new `Date` for
  // the same moment then keeps the same interval, and the effect that resets statuses does not
  // run.
  const fromMs = form.from.getTime();
  const toMs = form.to.getTime();
  const { fullDay } = form;
  const eventInterval = useMemo(
    () => getLocalInterval({ from: new Date(fromMs), to: new Date(toMs), fullDay }),
    [fromMs, toMs, fullDay],
  );
  // Only the start is given, so the query uses its own window of 30 days. While editing, the
  // event's uid is excluded, or its own time would make its guests look busy.
  const range = { from: eventInterval.from, excludeId: mode === 'edit' ? form.uid : undefined };

  // Reads the store at the moment of the call, not the rendered selection, so people added just
  // before are included. The user and the organizer may be the same person; the query removes
  // repeats.
  const loadEverybody = useLatestCallback((when: 'now' | 'soon') => {
    const people = attendeesState.get();
    const emails = [
      ...people.selected.map(({ email }) => email),
      people.organizer?.email ?? '',
      userEmail,
    ].filter(Boolean);
    if (when === 'now') query.loadAll({ ...range, emails });
    else query.loadAllDebounced({ ...range, emails });
    view.setAttendeesEmails(emails);
  });
  const loadPerson = useLatestCallback((email: string) => {
    query.loadOneDebounced({ ...range, email });
    view.addAttendeeEmail(email);
  });
  const dropPerson = useLatestCallback((email: string) => {
    query.removeOne(email);
    view.removeAttendeeEmail(email);
  });

  // The first run is skipped because the effect on `wantedFor` does the first load. The statuses
  // are reset before `followOpenEvent`, which hands over the saved answers when the form is back
  // at its saved time; a reset after it would come on top of them.
  useSkipFirstEffect(() => {
    if (!isOverLimit) loadEverybody('soon');
    void resetAttendeeStatus();
    followOpenEvent(openEvent.getEdit(), mode === 'create');
  }, [eventInterval]);

  // The owner of somebody else's calendar organises what is put into it.
  const otherOrganizer = isSameEmail(organizer?.email, userEmail) ? undefined : organizer?.email;
  // Either false or an address, so the effect below runs when the last condition is met and again
  // when the organizer changes. For the user's own event it is the user's address; if a colleague
  // becomes the organizer, the value changes and everybody is loaded anew.
  const wantedFor = access === Access.FULL && isLoaded && !isOverLimit && (otherOrganizer ?? userEmail);
  useEffect(() => {
    if (wantedFor) loadEverybody('now');
  }, [wantedFor, loadEverybody]);
  // A copied event brings more people than its form has opened with.
  useSkipFirstEffect(() => {
    if (wantedFor) loadEverybody('soon');
  }, [saved.attendees.length]);

  // A text, so that a new status of the same people is no change.
  const visibleEmails = isOverLimit
    ? ''
    : [
        ...toEmailSet((organizer ? [organizer, ...selected] : selected).filter(isFreeBusyVisibleAttendee)),
      ].join();
  const { data, loading } = query;
  const visibleFreeBusy = useMemo(() => {
    const emails = visibleEmails.split(',');
    const entries = data.filter(({ email }) => emails.includes(normalizeEmail(email)));
    // All or nothing: with three visible people and two known entries the result is null, so a
    // partial answer cannot be taken for the whole group.
    return entries.length === emails.length ? entries : null;
  }, [data, visibleEmails]);

  const handleSyncFreeBusy = useLatestCallback((emails: string, freeBusy: typeof data) => {
    view.setVisibleFreeBusyEmails(emails.split(','));
    void fetchFreeBusySuccess({ freeBusy, eventInterval, access: Access.FULL });
  });
  // Waits for the end of loading. After a move, `loading` turns true and then false again, which
  // passes the new interval on even if the data is the same.
  useEffect(() => {
    if (!isOverLimit && !loading) handleSyncFreeBusy(visibleEmails, data);
  }, [isOverLimit, loading, visibleEmails, data, handleSyncFreeBusy]);

  return { isOverLimit, eventInterval, visibleFreeBusy, loading, loadEverybody, loadPerson, dropPerson };
}

export type FieldFreeBusy = ReturnType<typeof useFieldFreeBusy>;
