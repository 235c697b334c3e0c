/*
 * Reads calendars through `calendarModel` for components: the base list, the detailed list, or one
 * by uid. The detailed list also drops what `deletedCalendarUids` names, so its readers, such as
 * `useActiveCalendar`, do not see a calendar whose deletion is under way. The base list is passed
 * on without that filter.
 */
import { useMemo } from 'react';
import { CalendarStatus } from '@/config';
import { useActiveCalendarUid, useStoredChoice } from '@/ui/state';
import { useAskingWhile } from '../query-kit/use-asking-while';
import { type ModelQueryResult, useModelQuery } from '../query-kit/use-model-query';
import type { DetailedCalendar, ListedCalendar, SingleCalendar } from './calendar';
import { calendarModel } from './calendar-model';
import { getAcceptedCalendars } from './calendar-rules';
import { deletedCalendarUids } from './deleted-calendars';

const LIST_RETRIES = 3;
const noCalendars: ListedCalendar[] = [];

/**
 * Without data the list is empty, so callers need `loading` or `error` to tell that from having no
 * calendars.
 */
export function useCalendars(): Omit<ModelQueryResult<never>, 'data'> & { calendars: ListedCalendar[] } {
  const { data, ...state } = useModelQuery(calendarModel.list.base(), {
    key: 'calendars',
    maxRetries: LIST_RETRIES,
  });
  return { calendars: data ?? noCalendars, ...state };
}

export function useDetailedCalendars(): ModelQueryResult<DetailedCalendar[]> {
  const calendars = useModelQuery(calendarModel.list.detailed(), { key: 'calendars' });
  const { data, error, refetch } = calendars;
  const { value: deletedUids } = useStoredChoice(deletedCalendarUids);
  // Asks again while there is an error and nothing to show; with data at hand the error is just
  // passed on.
  useAskingWhile(error !== undefined && !data, refetch);
  // An event that was put into one of the deleted would go with it.
  const kept = useMemo(
    () => (deletedUids.length ? data?.filter(({ uid }) => !deletedUids.includes(uid)) : data),
    [data, deletedUids],
  );
  // Spread first, so that the filtered list replaces the `data` of the query.
  return { ...calendars, data: kept };
}

export function useCalendar(uid: string): { calendar: SingleCalendar | undefined; loading: boolean } {
  const { data, loading } = useModelQuery(calendarModel.one({ uid }), { key: 'calendar' });
  return { calendar: data, loading };
}

/** For a form, which takes its values once and must not take old ones. */
export function useLatestCalendar(uid: string): ReturnType<typeof useCalendar> {
  const { data, loading } = useModelQuery(calendarModel.latest({ uid }), { key: 'calendar' });
  // Data that is there during loading may be old, so the form gets undefined until the request is
  // done.
  return { calendar: loading ? undefined : data, loading };
}

export function useAcceptedCalendars<C extends Pick<ListedCalendar, 'status'>>(
  calendars: readonly C[] | undefined,
): { acceptedCalendars: C[]; unacceptedCalendars: C[] } {
  // A calendar with neither status is in neither list; undefined gives two empty ones.
  return useMemo(
    () => ({
      acceptedCalendars: getAcceptedCalendars(calendars ?? []),
      unacceptedCalendars: calendars?.filter(({ status }) => status === CalendarStatus.NEEDS_ACTION) ?? [],
    }),
    [calendars],
  );
}

/** The one last chosen for a new event. */
export function useActiveCalendar(): DetailedCalendar | undefined {
  const activeUid = useActiveCalendarUid();
  return useDetailedCalendars().data?.find(({ uid }) => uid === activeUid);
}
