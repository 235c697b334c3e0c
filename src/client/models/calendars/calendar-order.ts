/*
 * Puts calendars into the order in which the user sees them. They are sorted by weight, gathered
 * into four groups and flattened again, after which one preferred calendar may move to the front.
 * `listCalendarsForEvent` first leaves out those an event's form cannot offer.
 */
import { CalendarType } from '@/config';
import { CALENDAR_TASKS_ENABLED, SPECIAL_USER_WITH_DEFAULT_SHARE_CALENDAR } from '@/config/constants';
import type { ListedCalendar } from './calendar';
import { filterCalendarsForEvent, getAcceptedCalendars } from './calendar-rules';

type Sortable = Pick<ListedCalendar, 'uid' | 'type' | 'sortWeight'>;

/**
 * `type` names the group, not each member: the PERSONAL group also holds ML, TASKS and FAMILY
 * calendars.
 */
export interface CalendarGroup<C = ListedCalendar> {
  type: CalendarType;
  list: C[];
}

/** A few logins want one particular calendar first. Login and uid stand here as hashes, so that neither is published. */
const PREFERRED_CALENDARS: readonly (readonly number[])[] = [
  [-1_830_417_265, 742_906_113],
  [409_552_871, -1_266_083_950],
  [1_574_230_698, 95_318_427],
  SPECIAL_USER_WITH_DEFAULT_SHARE_CALENDAR,
];

/**
 * Null means there is no list yet; an empty list gives four empty groups instead.
 */
export function groupCalendarsByType<C extends Sortable>(
  calendars: readonly C[] | null | undefined,
): CalendarGroup<C>[] | null {
  if (!calendars) return null;
  // The server and the device list those of the same weight in orders of their own.
  const sorted = [...calendars].sort(
    (one, other) => one.sortWeight - other.sortWeight || one.uid.localeCompare(other.uid),
  );
  const ofType = (type: CalendarType) => sorted.filter((calendar) => calendar.type === type);
  // At most one tasks calendar is listed, the first after sorting: of weights 2 and 1, the one
  // with 1.
  const tasks = CALENDAR_TASKS_ENABLED ? ofType(CalendarType.TASKS).slice(0, 1) : [];
  return [
    {
      type: CalendarType.PERSONAL,
      list: [
        ...ofType(CalendarType.PERSONAL),
        ...ofType(CalendarType.ML),
        ...tasks,
        ...ofType(CalendarType.FAMILY),
      ],
    },
    {
      type: CalendarType.SHARED,
      list: [...ofType(CalendarType.SHARED), ...ofType(CalendarType.SHARED_BY_TOKEN)],
    },
    { type: CalendarType.LOCKED, list: ofType(CalendarType.LOCKED) },
    { type: CalendarType.HOLIDAYS, list: ofType(CalendarType.HOLIDAYS) },
  ];
}

export function orderCalendarsForUser<C extends Sortable>(
  calendars: readonly C[] | null | undefined,
  email: string,
): C[] {
  const ordered = groupCalendarsByType(calendars)?.flatMap(({ list }) => list) ?? [];
  const loginHash = hashText(email);
  const uidHash = PREFERRED_CALENDARS.find(([login]) => login === loginHash)?.[1];
  // Without a matching login `uidHash` is undefined, which no number equals, so the order stays as
  // it was.
  const preferred = ordered.find(({ uid }) => hashText(uid) === uidHash);
  return preferred ? [preferred, ...ordered.filter((calendar) => calendar !== preferred)] : ordered;
}

/** Those that an event's form offers, the usual one first. */
export function listCalendarsForEvent<C extends ListedCalendar>(
  calendars: readonly C[],
  user: { email: string },
  mode: string,
): C[] {
  const offered = filterCalendarsForEvent(getAcceptedCalendars(calendars), user, mode);
  return orderCalendarsForUser(offered, user.email);
}

function hashText(text: string): number {
  let hash = 0;
  // `| 0` wraps each step to a signed 32-bit integer, which is why hashes can be negative. "ab"
  // gives 31 * 97 + 98 = 3105.
  for (let index = 0; index < text.length; index += 1) hash = (31 * hash + text.charCodeAt(index)) | 0;
  return hash;
}
