import type { ApolloError, ApolloQueryResult, WatchQueryFetchPolicy } from '@apollo/client/core';
import { useQuery } from '@apollo/client/react';
import { FROM_SERVER } from '@/client/graphql';
import { descriptionFormat, FetchEvent, type FetchEventAnswer } from '@/client/graphql/documents';
import { type CalendarEvent, FIRST_ATTENDEES_DEFAULT, useQueryOutcome } from '@/client/models';
import { getVexor } from '@/telemetry/radar';

interface EventQueryOptions {
  eventUID: string;
  calendarUID: string;
  recurrentID?: string | null;
  firstAttendees?: number;
  fetchPolicy?: WatchQueryFetchPolicy;
  skip?: boolean;
  /** The device's own copy may be too old. */
  isFromServer?: boolean;
  completeHandler?: (event: CalendarEvent | null) => void;
  errorHandler?: (error: ApolloError) => void;
}

interface EventQueryResult {
  /** Null when the server knows no such event. */
  event: CalendarEvent | null | undefined;
  loading: boolean;
  error: ApolloError | undefined;
  refetch: () => Promise<ApolloQueryResult<FetchEventAnswer>>;
}

/** One event; what a view has fetched of it shows before the server answers. */
export function useEventQuery({
  eventUID,
  calendarUID,
  recurrentID = null,
  firstAttendees = FIRST_ATTENDEES_DEFAULT,
  fetchPolicy = 'cache-and-network',
  skip,
  isFromServer = false,
  completeHandler,
  errorHandler,
}: EventQueryOptions): EventQueryResult {
  const query = useQuery(FetchEvent, {
    variables: {
      eventUID,
      calendarUID,
      recurrentID,
      firstAttendees,
      ...descriptionFormat,
    },
    fetchPolicy,
    skip,
    // Who asks again because others have changed it wants no answer that is on its way already.
    context: { ...(isFromServer && FROM_SERVER), queryDeduplication: false },
  });
  useQueryOutcome(query, {
    onCompleted({ event }) {
      getVexor().send(['event', 'fetch', 'success']);
      completeHandler?.(event);
    },
    onError(error) {
      getVexor().send(['event', 'fetch', 'failed']);
      errorHandler?.(error);
    },
  });
  return { event: query.data?.event, loading: query.loading, error: query.error, refetch: query.refetch };
}
