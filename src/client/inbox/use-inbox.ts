import type { ApolloError, WatchQueryFetchPolicy } from '@apollo/client/core';
import { useQuery } from '@apollo/client/react';
import { useEffect, useMemo } from 'react';
import { useCurrentUser, useListedEvents, useLiveQuery, useQueryOutcome } from '@/client/models';
import { useIsStuck } from '@/client/network';
import { AttendeeStatus } from '@/config';
import { toUserTimezone } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { noop } from '@/foundation/functions';
import { getVexor } from '@/telemetry/radar';
import { inboxCountAtom } from '@/ui/state';
import { FetchInbox } from './inbox.generated';
import { arrangeInboxDays, type InboxDay } from './inbox-days';

/** A row shows no more faces. */
const FIRST_ATTENDEES = 2;

interface Inbox {
  days: InboxDay[];
  isEmpty: boolean;
  loaded: boolean;
  loading: boolean;
  error: ApolloError | undefined;
  /** Never rejects: `loaded` and `error` tell how it went. */
  refetch: () => Promise<unknown>;
}

/** The invitations that wait for an answer, by days. */
export function useInbox(
  selectedDate: CalendarDate,
  fetchPolicy: WatchQueryFetchPolicy = 'cache-and-network',
): Inbox {
  const { user } = useCurrentUser();
  const query = useQuery(FetchInbox, {
    variables: { firstAttendees: FIRST_ATTENDEES },
    fetchPolicy,
    nextFetchPolicy: 'cache-first',
    notifyOnNetworkStatusChange: true,
  });
  useQueryOutcome(query, {
    onCompleted: () => getVexor().send(['inbox-fetch-success']),
    onError: () => getVexor().send(['inbox-fetch-failed']),
  });
  useLiveQuery(query);
  const { error } = query;
  const isStuck = useIsStuck(query.loading);
  const loading = query.loading && !isStuck;
  // When it could not be fetched again, the list stays.
  const inbox = (query.data ?? query.previousData)?.inbox.events;
  const invitations = useMemo(
    () => inbox?.connection.edges.map(({ node }) => ({ ...node, isVirtual: true })) ?? [],
    [inbox],
  );
  const events = useListedEvents(invitations);

  const days = useMemo(
    () => arrangeInboxDays(events, { now: toUserTimezone(), selectedDate, user }),
    [events, selectedDate, user],
  );
  const isEmpty = !inbox?.hasEvents && days.every((day) => day.isEmpty);
  // An empty list that was kept says nothing of what has come since.
  const loaded = inbox !== undefined && !(isEmpty && isStuck);
  // An answered one stays in the list for a while.
  const count = events.filter(({ status }) => status === AttendeeStatus.NEEDS_ACTION).length;
  useEffect(() => {
    // After a failure the number that the poll has found still holds.
    if (loading || !loaded) return;
    if (count > 0) getVexor().send('inbox-count', { v: count });
    inboxCountAtom(count);
  }, [count, loading, loaded]);

  const refetch = () => query.refetch().catch(noop);
  return { days, isEmpty, loaded, loading, error, refetch };
}
