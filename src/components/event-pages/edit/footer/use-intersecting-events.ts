import { useQuery } from '@apollo/client';
import type { EventURI } from '@/client/graphql/documents';
import { IntersectingEvents, type IntersectingEventsAnswer } from './intersecting-events.generated';

export type IntersectingEvent = IntersectingEventsAnswer['intersectingEvents'][number][number];

interface IntersectingOptions {
  events?: EventURI[];
  /** When these are, as the screen shows it. The server knows by itself, but has to be asked anew when others move them. */
  hours: readonly Date[];
  /** Leaves out those that do not make the user busy. */
  onlyTimeReserved?: boolean;
  skip?: boolean;
}

/** For each of the events, what else the user has at that time. Without an answer there is nothing to warn of. */
export function useIntersectingEvents({
  events = [],
  hours,
  onlyTimeReserved = true,
  skip = false,
}: IntersectingOptions) {
  const variables = { events, onlyTimeReserved, hours };
  const { data } = useQuery(IntersectingEvents, {
    variables,
    fetchPolicy: 'cache-and-network',
    // What is known is of other hours then.
    nextFetchPolicy: () => 'network-only',
    skip,
  });
  return { intersectingEvents: data?.intersectingEvents ?? [] };
}
