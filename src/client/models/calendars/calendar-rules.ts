/*
 * Decides from a calendar's type, access, owner and status what a person may do with it, and
 * narrows lists by the same tests. The small tests on one calendar feed the larger ones: deletion
 * asks about ownership, the filter for events about type, write access and ownership. Nothing here
 * keeps state or changes its arguments, and the filters keep the order of the list.
 */
import { Access, CalendarStatus, CalendarType } from '@/config';
import { IS_UNSUBSCRIBABLE_CALENDARS_ENABLED } from '@/config/constants';
import type { ListedCalendar } from './calendar';

/**
 * Asks for no more fields than a rule reads, so listed calendars and narrower objects both fit.
 */
type Having<Field extends keyof ListedCalendar> = Pick<ListedCalendar, Field>;

interface Person {
  email: string;
}

const UNDELETABLE_TYPES: readonly CalendarType[] = [CalendarType.ML, CalendarType.TASKS, CalendarType.FAMILY];

export function isHolidayCalendar({ type }: Having<'type'>): boolean {
  return type === CalendarType.HOLIDAYS;
}

/** An imported one. */
export function isLockedCalendar({ type }: Having<'type'>): boolean {
  return type === CalendarType.LOCKED;
}

export function isMlCalendar({ type }: Having<'type'>): boolean {
  return type === CalendarType.ML;
}

export function canWriteCalendar({ access }: Having<'access'>): boolean {
  return access === Access.WRITE || access === Access.FULL;
}

export function isCalendarOwner(user: Person, { owner }: { owner: Person }): boolean {
  return user.email === owner.email;
}

export function canDeleteCalendar(
  user: Person,
  calendar: Having<'isDefault' | 'type' | 'isUnsubscribable' | 'owner'>,
): boolean {
  if (calendar.isDefault || UNDELETABLE_TYPES.includes(calendar.type)) return false;
  // With the flag on, an unsubscribable calendar of someone else is refused, one's own is not.
  // With it off, the owner does not matter.
  return !(
    IS_UNSUBSCRIBABLE_CALENDARS_ENABLED &&
    calendar.isUnsubscribable &&
    !isCalendarOwner(user, calendar)
  );
}

export function getAcceptedCalendars<C extends Having<'status'>>(calendars: readonly C[]): C[] {
  return calendars.filter(({ status }) => status === CalendarStatus.ACCEPTED);
}

/** Where a new event may be created, or, in any other mode, where an event may be moved to. */
export function filterCalendarsForEvent<C extends Having<'type' | 'access' | 'owner'>>(
  calendars: readonly C[],
  user: Person,
  mode: string,
): C[] {
  return calendars.filter((calendar) => {
    if (isHolidayCalendar(calendar) || isMlCalendar(calendar)) return false;
    // A writable calendar of someone else passes for 'create' but not for a move; one's own
    // calendar of tasks passes for a move but not for 'create'.
    return mode === 'create'
      ? canWriteCalendar(calendar) && calendar.type !== CalendarType.TASKS
      : !isLockedCalendar(calendar) && isCalendarOwner(user, calendar);
  });
}

/** Where a new event goes whose own calendar is gone, or only readable by now. Nowhere as long as that takes it. */
export function findOtherCalendar<C extends Having<'uid' | 'access' | 'isDefault'>>(
  calendars: readonly C[],
  chosenUid: string,
): C | undefined {
  if (calendars.some((calendar) => calendar.uid === chosenUid && canWriteCalendar(calendar)))
    return undefined;
  // When the default one is itself the chosen one, the result is undefined as well.
  return calendars.find(({ uid, isDefault }) => isDefault && uid !== chosenUid);
}

/**
 * `Math.max` of nothing is -Infinity, so an empty or omitted list gives 0.
 */
export function getMaxSortWeight(calendars: readonly Having<'sortWeight'>[] = []): number {
  return calendars.length ? Math.max(...calendars.map(({ sortWeight }) => sortWeight)) : 0;
}

export function getHolidayCalendarUids(calendars: readonly Having<'uid' | 'type'>[]): string[] {
  return calendars.filter(isHolidayCalendar).map(({ uid }) => uid);
}
