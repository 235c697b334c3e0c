import type { TypedDocumentNode, WatchQueryFetchPolicy } from '@apollo/client/core';
import { useQuery } from '@apollo/client/react';
import { useQueryOutcome } from '@/client/models';
import { EVENTS_POLL_INTERVAL } from '@/config/constants';
import { getVexor } from '@/telemetry/radar';
import { FetchHasInboxEvents, FetchHasInboxEventsWithEvents } from './inbox.generated';

interface InboxPollOptions {
  skip?: boolean;
  withEventsCount?: boolean;
  fetchPolicy?: WatchQueryFetchPolicy;
}

interface InboxPoll {
  hasInboxEvents: boolean;
  /** Absent when it is not known, and for none. */
  eventsCount: number | undefined;
  loading: boolean;
}

interface PollAnswer {
  inbox: { events: { hasEvents: boolean; connection?: { edges: readonly unknown[] } } };
}

/** Keeps asking whether invitations wait for an answer. */
export function useHasInboxEvents({
  skip = false,
  withEventsCount = false,
  fetchPolicy = 'cache-and-network',
}: InboxPollOptions = {}): InboxPoll {
  const document: TypedDocumentNode<PollAnswer, Record<string, never>> = withEventsCount
    ? FetchHasInboxEventsWithEvents
    : FetchHasInboxEvents;
  const query = useQuery(document, {
    fetchPolicy,
    // When it is asked anew after an answer, the cached list has to stay: its screen still shows the answered one.
    nextFetchPolicy: 'no-cache',
    skip,
    pollInterval: skip ? 0 : EVENTS_POLL_INTERVAL,
    // Each poll is counted.
    notifyOnNetworkStatusChange: true,
  });
  useQueryOutcome(query, {
    onCompleted: () => getVexor().send(['inbox-agenda-success']),
    onError: () => getVexor().send(['inbox-agenda-failed']),
  });
  const events = query.data?.inbox.events;
  return {
    hasInboxEvents: events?.hasEvents ?? false,
    eventsCount: events?.connection?.edges.length || undefined,
    loading: query.loading,
  };
}
