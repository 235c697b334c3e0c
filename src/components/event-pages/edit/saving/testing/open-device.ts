/*
 * Puts a real Apollo client in front of a server function that the caller passes in, so that
 * events can be read and changed without a network. What the client sends goes through a link,
 * which hands it to that function and can drop the answer of one mutation on request. Listing asks
 * the function directly, past the client and its link, while opening goes through the client and
 * ends in the state that the form edits. An entry from `list` has the shape that `open` takes.
 */
import { ApolloClient, ApolloLink, type FetchResult, InMemoryCache, Observable } from '@apollo/client/core';
import { type DocumentNode, getOperationAST, parse } from 'graphql';
import { FetchEvent } from '@/client/graphql/documents';
import { toDisplayDates } from '@/client/models';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import type { WeekDayName } from '@/config';

/** Answers an operation as the calendar's server would. */
export type Server = (query: DocumentNode, variables: object, requestId?: string) => Promise<FetchResult>;

/** One time that the calendar shows. */
export interface Shown {
  uid: string;
  calendar: string;
  recurrenceID: string | null;
  /** It was never changed by itself. */
  isVirtual: boolean;
  /** It was taken out, and nobody must see it again. */
  isGone?: boolean;
  title: string;
  /**
   * In milliseconds since the epoch, as `Date.parse` gives them; `Answered` still has the text of
   * the server.
   */
  from: number;
  to: number;
  fullDay: boolean;
  /** On which the whole series repeats, also if it ends before some of them. */
  recurrence?: { weekdays: { day: WeekDayName }[] | null } | null;
}

interface Answered {
  uid: string;
  title: string;
  from: string;
  to: string;
  fullDay: boolean;
  recurrenceID: string | null;
  isVirtual: boolean;
  calendar: { uid: string };
  recurrence: Shown['recurrence'];
}

const EVENTS = parse(`query ($from: Time!, $to: Time!) { events(from: $from, to: $to, buildVirtual: true) {
  uid title from to fullDay recurrenceID isVirtual calendar { uid } recurrence { weekdays { day } } } }`);

/** A page of somebody's calendar, without its screens. */
export function openDevice(server: Server) {
  // Queries leave this set: the first mutation answered after it was switched on uses it up, even
  // one that was sent before.
  let isNextAnswerLost = false;
  const link = new ApolloLink(
    ({ query, variables, getContext }) =>
      new Observable<FetchResult>((observer) => {
        server(query, variables, getContext().requestId).then((result) => {
          // The server has already worked on the mutation here, so only the answer is lost: the
          // client sees a network failure although the change may have been made.
          if (isNextAnswerLost && getOperationAST(query)?.operation === 'mutation') {
            isNextAnswerLost = false;
            observer.error(new TypeError('Failed to fetch'));
          } else {
            observer.next(result);
            observer.complete();
          }
        }, observer.error.bind(observer));
      }),
  );
  const client = new ApolloClient({ cache: new InMemoryCache(), link });

  async function fetchEvent({ uid, calendar }: Shown, recurrentID: string | null) {
    const variables = { eventUID: uid, calendarUID: calendar, recurrentID, firstAttendees: 9 };
    // Without the cache each opening asks the server again, and sees what has been changed there
    // since.
    const { data } = await client.query({ query: FetchEvent, variables, fetchPolicy: 'no-cache' });
    if (!data.event) throw new Error('The event is not there');
    return data.event;
  }

  return {
    client,
    /** Of the next change that is sent. */
    loseNextAnswer: (isLost: boolean) => {
      isNextAnswerLost = isLost;
    },
    async list(from: number, to: number): Promise<Shown[]> {
      const variables = { from: new Date(from).toISOString(), to: new Date(to).toISOString() };
      const { data, errors } = await server(EVENTS, variables);
      // Errors that come along with data are passed over; only an answer without data rejects.
      if (!data) throw new Error(JSON.stringify(errors));
      return data.events.map(({ calendar, from: start, to: end, ...event }: Answered) => ({
        ...event,
        calendar: calendar.uid,
        from: Date.parse(start),
        to: Date.parse(end),
      }));
    },
    /** The event as the form opens it. */
    async open(shown: Shown): Promise<EventFormState> {
      const event = await fetchEvent(shown, shown.recurrenceID);
      // A time of a series may come without the rule. Then the series itself is fetched, with null
      // as its recurrence id, and lends its rule alone: title and dates stay those of the time.
      const series = shown.recurrenceID && !event.recurrence ? await fetchEvent(shown, null) : event;
      return eventToFormState(toDisplayDates({ ...event, recurrence: series.recurrence }));
    },
  };
}

export type Device = ReturnType<typeof openDevice>;
