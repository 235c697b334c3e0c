import isEqual from 'fast-deep-equal';
import { useEffect, useLayoutEffect, useRef, useState } from 'react';
import { useCurrentUser, useDetailedCalendars } from '@/client/models';
import { type EventFormState, mergePeople } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { useLatestCallback } from '@/foundation/state/react';
import {
  openFormAttendees,
  resetAttendeeStatus,
  setUserAndCalendarReducer,
} from '../store/attendees-actions';
import { attendeesState } from '../store/attendees-state';
import type { AttendeesFieldProps } from './attendees-field-props';
import { followOpenEvent, isSavedTime } from './follow-open-event';

/** Fills the store from the form, and from then on writes it back. False while it still holds another event. */
export function useFormStoreLink({
  currentFormState,
  setCurrentFormState,
  mode,
}: AttendeesFieldProps): boolean {
  const { openEvent, initialFormState: saved } = useEventFormState();
  const [isInitialised, setIsInitialised] = useState(false);
  const isFollowing = useRef(false);
  const isNew = mode === 'create';
  const toPeople = (state: EventFormState) => ({ ...state, organizer: isNew ? undefined : state.organizer });

  /** As the form had them when the two last agreed. The store writes only what is done to them there. */
  const agreed = useRef(openEvent.getShown());

  const handleAtttendeesChange = useLatestCallback(() => {
    const { organizer, selected, deleted, attendeesCount } = attendeesState.get();
    // The first page of a long list may lack the organizer; writing them in would pass for an edit.
    const isListed =
      isNew || saved.attendees.length === 0 || saved.attendees.some(({ isOrganizer }) => isOrganizer);
    const attendees = organizer && isListed ? [organizer, ...selected] : selected;
    const before = agreed.current;
    const people = { ...before, attendees, deletedAttendees: deleted, attendeesCount };
    agreed.current = people;
    setCurrentFormState((state) => {
      const merged = { ...state, ...mergePeople(before, people, state) };
      return isEqual(state, merged) ? state : merged;
    });
  });

  // From the current state: the row comes anew when an event becomes a task, and must not undo what was edited.
  const open = useLatestCallback(() => {
    void openFormAttendees(toPeople(currentFormState));
    // A draft's statuses are those of another moment, and those of an event whose move has failed are of another hour.
    if (isNew || !isSavedTime(openEvent.getEdit())) void resetAttendeeStatus();
    agreed.current = openEvent.getShown();
    setIsInitialised(true);
  });
  const follow = useLatestCallback(() => {
    const edit = openEvent.getEdit();
    isFollowing.current = true;
    followOpenEvent(edit, isNew);
    isFollowing.current = false;
    agreed.current = edit.shown;
  });
  useLayoutEffect(() => {
    open();
    let written: unknown[] = [];
    return attendeesState.subscribe(({ organizer, selected, deleted, attendeesCount }) => {
      const people = [organizer, selected, deleted, attendeesCount];
      const isDone = people.some((value, index) => value !== written[index]);
      written = people;
      if (isDone && !isFollowing.current) handleAtttendeesChange();
    });
  }, [open, handleAtttendeesChange]);

  const followed = useRef(saved.attendees);
  useEffect(() => {
    if (followed.current !== saved.attendees) follow();
    followed.current = saved.attendees;
  }, [saved.attendees, follow]);

  useOwner(currentFormState.calendar, isNew, saved.attendees);
  return isInitialised;
}

/** A new event is organised by the owner of its calendar. */
function useOwner(
  calendar: EventFormState['calendar'],
  isNew: boolean,
  saved: EventFormState['attendees'],
): void {
  const { user } = useCurrentUser();
  const listed = useDetailedCalendars().data?.find(({ uid }) => uid === calendar.uid);
  // A copy or a draft can be saved before the list has come, and would invite the user to a colleague's event.
  const calendarOwner = (listed ?? calendar).owner;
  const { email, name } = calendarOwner?.email ? calendarOwner : user;
  const userEmail = user.email;

  // biome-ignore lint/correctness/useExhaustiveDependencies: a copied event may bring the owner as a guest.
  useEffect(() => {
    if (isNew && email) void setUserAndCalendarReducer({ owner: { email, name: name || email }, userEmail });
  }, [isNew, email, name, userEmail, saved]);
}
