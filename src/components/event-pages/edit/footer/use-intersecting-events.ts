import { useQuery } from '@apollo/client';
import type { EventURI } from '@/client/graphql/documents';
import { IntersectingEvents, type IntersectingEventsAnswer } from './intersecting-events.generated';

export type IntersectingEvent = IntersectingEventsAnswer['intersectingEvents'][number][number];

interface IntersectingOptions {
  events?: EventURI[];
  /** Leaves out those that do not make the user busy. */
  onlyTimeReserved?: boolean;
  skip?: boolean;
}

/** For each of the events, what else the user has at that time. Without an answer there is nothing to warn of. */
export function useIntersectingEvents({
  events = [],
  onlyTimeReserved = true,
  skip = false,
}: IntersectingOptions) {
  const { data } = useQuery(IntersectingEvents, {
    variables: { events, onlyTimeReserved },
    fetchPolicy: 'cache-and-network',
    skip,
  });
  return { intersectingEvents: data?.intersectingEvents ?? [] };
}
