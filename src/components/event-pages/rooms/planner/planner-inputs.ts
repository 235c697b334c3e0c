/*
 * Hooks that turn the form's state into the planner's inputs and write a time picked there back to
 * the form. Attendees are narrowed to those whose free/busy is visible, and the same list decides
 * whose times are requested and whose are still missing.
 */
import { startOfDay } from 'date-fns';
import { useContext, useEffect, useMemo } from 'react';
import type { PlannerAttendee, UserFreeBusy } from '@/booking';
import { SAYS_WHY_MS } from '@/client/network';
import { type FreeBusyEntry, useFreeBusyQuery } from '@/components/attendees';
import { type FormAttendee, getLocalStart } from '@/components/form-model';
import { ConfroomsPlannerContext, useEditModeEventUid, useEventFormState } from '@/components/form-services';
import { useGlobalStateSelector, useLatestCallback, useMemoArg } from '@/foundation/state/react';
import { normalizeEmail, toEmailSet } from '@/foundation/text';
import { avatarUrlBuilder } from '@/ui/avatars';
import { useDelayedTrue } from '@/ui/screen';
import { selectAgendaShowForm } from '@/ui/state';
import { toZonedDate } from '@/ui/view-state';

const AVATAR_SIZE = 60;

function toPlannerUser({ id, email, name }: FormAttendee): PlannerAttendee {
  return { id, email, name, avatar: avatarUrlBuilder.getUrl(email, AVATAR_SIZE) };
}

function toUserFreeBusy({ email, freebusy }: FreeBusyEntry): UserFreeBusy {
  // The planner works with `Date` objects, so both ends are converted here.
  return {
    user: email,
    freeBusy: freebusy.map(({ from, to }) => ({ from: new Date(from), to: new Date(to) })),
  };
}

export function useFreeBusyVisibleUsers(): PlannerAttendee[] {
  const { attendees } = useEventFormState().currentFormState;
  return useMemo(
    () => attendees.filter(({ isFreeBusyVisible }) => isFreeBusyVisible).map(toPlannerUser),
    [attendees],
  );
}

/** Asked only while somebody looks. The event's own time does not count as busy. */
export function useAttendeesFreeBusy(isShown: boolean) {
  const form = useEventFormState();
  const excludeId = useEditModeEventUid(form);
  const emails = useMemoArg(useFreeBusyVisibleUsers().map(({ email }) => email));
  // Reduced to the start of the day: a move from 10:00 to 14:00 gives the same number and no new
  // request, a move to another day loads again.
  const dayMs = startOfDay(getLocalStart(form.currentFormState)).getTime();
  const { data, loadAll } = useFreeBusyQuery();
  useEffect(() => {
    if (isShown) loadAll({ emails, from: new Date(dayMs), excludeId });
  }, [isShown, emails, dayMs, excludeId, loadAll]);
  // Emails are compared in normalized form, so a difference in spelling alone does not make a
  // person look unanswered. One attendee without an answer is enough for the note; a closed
  // planner never asks for it.
  const known = toEmailSet(data);
  const isUnknown = isShown && emails.some((email) => !known.has(normalizeEmail(email)));
  return {
    attendeesFreeBusy: useMemo(() => data.map(toUserFreeBusy), [data]),
    /** The rows of those whose time nobody has told look like those of free people. */
    isFreeBusyMissing: useDelayedTrue(isUnknown, SAYS_WHY_MS),
  };
}

export function useIsConfroomsPanelVisible(): boolean {
  const isShownInAgenda = useGlobalStateSelector(selectAgendaShowForm);
  // The form may be shown by its own page or inside the agenda, and either counts.
  return useContext(ConfroomsPlannerContext).isFormShown || Boolean(isShownInAgenda);
}

/** Whole days have no time of day to move. */
function useSetFormTime(field: 'from' | 'to'): (instant: Date) => void {
  const { setCurrentFormState } = useEventFormState();
  // The updater works on the state at the time of the call, so moving one end keeps a change just
  // made to the other.
  return useLatestCallback((instant: Date) =>
    setCurrentFormState((state) => (state.fullDay ? state : { ...state, [field]: toZonedDate(instant) })),
  );
}

export const useSetFormFrom = () => useSetFormTime('from');
export const useSetFormTo = () => useSetFormTime('to');
