import { useApolloClient, useQuery } from '@apollo/client/react';
import { addDays } from 'date-fns';
import { eventParts, FetchEvents, type FetchEventsAnswer } from '@/client/graphql/documents';
import { DescType } from '@/config';
import { noop } from '@/foundation/guards';

export type DayEvent = FetchEventsAnswer['events'][number];

interface DayEvents {
  /** Nothing while the day has never been fetched. */
  events: readonly DayEvent[] | undefined;
  isFailed: boolean;
  retry: () => void;
}

/** The events that touch a day, given by its midnight: first what is known of it, then what the server answers. */
export function useDayEvents(day: Date): DayEvents {
  const client = useApolloClient();
  // With the days around it: whoever goes on to the next one need not wait.
  const { error, refetch } = useQuery(FetchEvents, {
    variables: getVariables(addDays(day, -3), addDays(day, 4)),
    // The cache is asked below, for one day: seven would take that much longer to show.
    fetchPolicy: 'network-only',
    notifyOnNetworkStatusChange: true,
  });
  // Nothing for a day that was never fetched, an empty list for one without events.
  const known = client.readQuery({ query: FetchEvents, variables: getVariables(day, addDays(day, 1)) });
  return {
    events: known?.events,
    isFailed: error !== undefined,
    // The failure comes back as `error`.
    retry: () => void refetch().catch(noop),
  };
}

function getVariables(from: Date, to: Date) {
  return {
    from: from.toISOString(),
    to: to.toISOString(),
    // The list shows none, and some events have hundreds.
    firstAttendees: 3,
    ...(eventParts.descType && { descType: DescType.HTML }),
  };
}
