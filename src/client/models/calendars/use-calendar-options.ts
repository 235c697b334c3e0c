/*
 * Joins the detailed calendars, the current user and the uid chosen last into the choices of the
 * event form. The calendar named by `uid` wins if it is found and still usable; otherwise the
 * active uid and then the first option decide. When a new event falls back so, the result is
 * stored as the active uid.
 */
import { useEffect, useMemo } from 'react';
import type { User } from '@/client/user';
import { CalendarType } from '@/config';
import { noop } from '@/foundation/functions';
import { setActiveCalendarUid, useActiveCalendarUid } from '@/ui/state';
import { useAskingWhile } from '../query-kit/use-asking-while';
import { useCurrentUser } from '../user/use-current-user';
import type { DetailedCalendar } from './calendar';
import { listCalendarsForEvent } from './calendar-order';
import { canWriteCalendar } from './calendar-rules';
import { getDistinctTitle } from './distinct-title';
import { useDetailedCalendars } from './use-calendars';

interface CalendarOption {
  label: string;
  value: string;
  color: string;
  isShared: boolean;
}

interface CalendarOptions {
  calendars: DetailedCalendar[];
  user: User;
  selectedCalendar: DetailedCalendar | undefined;
  options: CalendarOption[];
  selectedOption: CalendarOption | undefined;
  loading: boolean;
}

/**
 * One array for all renders, or the memos below would run anew each time while there is no data.
 */
const noCalendars: DetailedCalendar[] = [];

/** The calendars that the event form offers. A new event without one gets the one chosen last, else the first. */
export function useCalendarOptions(mode: string, uid?: string | null): CalendarOptions {
  const { data: calendars = noCalendars, loading } = useDetailedCalendars();
  const { user, loaded, error, refetch } = useCurrentUser();
  useAskingWhile(error !== undefined && !loaded, () => refetch().catch(noop));
  const activeUid = useActiveCalendarUid();
  const options = useMemo(() => {
    // Ownership is judged by email, so without one nothing is offered yet.
    if (!user.email) return [];
    return listCalendarsForEvent(calendars, user, mode).map((calendar) => toOption(calendar, calendars));
  }, [calendars, user, mode]);

  // A draft may name a calendar in which the person can only read by now.
  const own = calendars.find(
    (calendar) => calendar.uid === uid && (mode !== 'create' || canWriteCalendar(calendar)),
  );
  // `own` becomes an option by itself, since it may be missing from `options`, as a calendar of
  // another owner is when an event is edited.
  const selectedOption = useMemo(
    () => (own ? toOption(own, calendars) : (options.find(({ value }) => value === activeUid) ?? options[0])),
    [own, calendars, options, activeUid],
  );
  // Undefined when the event has a usable calendar or is not new, so editing leaves the active
  // choice as it was.
  const chosenUid = !own && mode === 'create' ? selectedOption?.value : undefined;
  useEffect(() => {
    if (chosenUid) void setActiveCalendarUid(chosenUid);
  }, [chosenUid]);

  const selectedCalendar = own ?? calendars.find((calendar) => calendar.uid === chosenUid);
  return { calendars, user, selectedCalendar, options, selectedOption, loading };
}

function toOption(calendar: DetailedCalendar, calendars: readonly DetailedCalendar[]): CalendarOption {
  const { uid, color, type } = calendar;
  // Compared with the whole list, so a namesake that is not offered still makes a shared calendar
  // name its owner.
  const label = getDistinctTitle(calendar, calendars);
  return { label, value: uid, color, isShared: type === CalendarType.SHARED };
}
