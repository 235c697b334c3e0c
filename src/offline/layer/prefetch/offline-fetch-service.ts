/*
 * Sends the offline layer's requests and hands back their answers. The GraphQL ones go through one
 * private method, which marks them as offline prefetch, bypasses Apollo's cache and collects the
 * saves that the links report while the query runs. A caller that asks for `mustBeStored` gets its
 * answer after those saves have finished; others get it as soon as it arrives. The address book
 * request takes another way, through the OAuth API service.
 */
import type { DocumentNode } from '@apollo/client/core';
import { getOAuthApiService } from '@/client/auth';
import {
  type GraphqlClient,
  joinOperations,
  OFFLINE_REQUEST_HEADER,
  OfflineRequestKind,
} from '@/client/graphql';
import {
  CalendarsQuery,
  descriptionFormat,
  eventParts,
  FetchEvents,
  FetchEventsEtags,
  type FetchEventsEtagsAnswer,
  HolidaysQuery,
  UserQuery,
} from '@/client/graphql/documents';
import { isClientErrorStatus, isServerError } from '@/client/http';
import { OAUTH_URL } from '@/config/constants';
import { toIsoDate, toIsoDateTime } from '@/foundation/dates';
import { isNetworkError, isTokenErrorResponse, withAbortSignal } from '@/foundation/errors';
import { getMember, hasKey, isNumber } from '@/foundation/guards';
import type { EventReference, OfflineLogger, ServerEvent } from '@/offline/backend';
import { markPrefetch } from '@/offline/backend/operations';
import { OFFLINE_PASSTHROUGH_HEADER } from '../address-book/offline-responses';
import type { OfflineContext } from '../offline-platform';
import type { SaveWatcher } from '../save/cache-save-link';
import {
  buildFetchEventsByUris,
  FetchCalendarsEtags,
  type FetchCalendarsEtagsAnswer,
} from './sync-documents.generated';
import type { DateInterval } from './window-walk';

/**
 * Lets the calendar comparison tell a server error, for which it fetches all calendars instead,
 * from other failures, which end its task.
 */
export class FetchCalendarsEtags5XXError extends Error {
  override readonly name = 'FetchCalendarsEtags5XXError';

  constructor(cause: unknown) {
    super('Failed to fetch calendars etags');
    this.cause = cause;
  }
}

/**
 * Without a controller the request carries no abort signal from the caller, and without
 * `mustBeStored` a failed save does not fail the call.
 */
export interface FetchOptions {
  controller?: AbortController;
  /** Waits until the answer is in the local copy, and fails when it does not get there. */
  mustBeStored?: boolean;
}

/** Rules name their days by the clocks of the account, and another device may have moved that: the answer says by which. */
const withUser = (query: DocumentNode) => joinOperations(query, UserQuery);

/** The offline layer's own requests. The cache-save links store what they bring. */
export class OfflineFetchService {
  private readonly logger: OfflineLogger;
  private readonly events = withUser(FetchEvents);
  /**
   * `eventParts` decides which optional fragments go into the document, so it is built once for
   * the instance, not for each request.
   */
  private readonly eventsByUris = withUser(buildFetchEventsByUris(eventParts));

  constructor(
    private readonly apolloClient: GraphqlClient,
    private readonly context: OfflineContext,
  ) {
    this.logger = context.loggerSpace.scope('offline-fetch');
  }

  /**
   * Returns nothing, so the answer is of use through what the links store. A caller that relies on
   * it has to pass `mustBeStored`.
   */
  async fetchUser(options?: FetchOptions): Promise<void> {
    this.logger.info('fetch user');
    await this.query(UserQuery, {}, options);
  }

  async fetchCalendars(options?: FetchOptions): Promise<{ uid: string }[]> {
    this.logger.info('fetch calendars');
    return (await this.query<{ calendars: { uid: string }[] }>(CalendarsQuery, {}, options)).calendars;
  }

  /** Of all accepted calendars when none are named. */
  async fetchEvents(
    interval: DateInterval,
    calendars: readonly string[] | undefined,
    options?: FetchOptions,
  ): Promise<ServerEvent[]> {
    this.logger.info('fetch events', { interval, calendars });
    const variables = {
      ...toTimes(interval),
      calendars,
      buildVirtual: false,
      firstAttendees: this.context.settings.firstAttendees,
      showDeclined: true,
      ...descriptionFormat,
    };
    // The joined document brings the user as well. That part is left to the links, and just the
    // events are returned.
    return (await this.query<{ events: ServerEvent[] }>(this.events, variables, options)).events;
  }

  async fetchEventsByUris(uris: readonly EventReference[], options?: FetchOptions): Promise<ServerEvent[]> {
    this.logger.info('fetch events by uris', { uris });
    const variables = { uris, firstAttendees: this.context.settings.firstAttendees };
    return (await this.query<{ eventsByURIs: ServerEvent[] }>(this.eventsByUris, variables, options))
      .eventsByURIs;
  }

  async fetchHolidays(interval: DateInterval, options?: FetchOptions): Promise<void> {
    this.logger.info('fetch holidays for', { interval });
    // Holidays are asked for by date, while events take date and time.
    await this.query(HolidaysQuery, { from: toIsoDate(interval.from), to: toIsoDate(interval.to) }, options);
  }

  async fetchCalendarsEtags(options?: FetchOptions): Promise<FetchCalendarsEtagsAnswer['calendars']> {
    this.logger.info('fetch calendars etags');
    try {
      // The `await` is needed inside the `try`: a promise returned as it is would reject past the
      // `catch`.
      return (await this.query<FetchCalendarsEtagsAnswer>(FetchCalendarsEtags, {}, options)).calendars;
    } catch (error) {
      // An error that also counts as a network error stays as it is, so being offline does not set
      // off the fetch of all calendars.
      throw isServerError(error) && !isNetworkError(error) ? new FetchCalendarsEtags5XXError(error) : error;
    }
  }

  fetchEventsEtags(
    interval: DateInterval,
    calendars: readonly string[],
    options?: FetchOptions,
  ): Promise<FetchEventsEtagsAnswer> {
    this.logger.info('fetch events etags in calendars', { interval, calendars });
    return this.query(FetchEventsEtags, { ...toTimes(interval), calendars }, options);
  }

  /** From the server, also while the local address book would answer. */
  async fetchAddressbook(params: Readonly<Record<string, unknown>>): Promise<unknown> {
    // Values travel as JSON, so the text ann is sent with its quotes and the number 5 as plain 5.
    const query = new URLSearchParams(
      Object.entries(params).map(([name, value]) => [name, JSON.stringify(value)]),
    );
    const { data } = await getOAuthApiService().request({
      method: 'POST',
      endpoint: `/api/v1/ab/smart?${query}`,
      baseUrl: OAUTH_URL,
      apiPrefix: 'smart-suggest',
      authorizationType: 'param',
      headers: { [OFFLINE_PASSTHROUGH_HEADER]: '1' },
      // A response may be `ok` over HTTP and still carry a 4xx status in its body. Both forms
      // count as a token error here.
      isTokenError: (result) =>
        isTokenErrorResponse(result) || (result.ok && isRefusal(result.response.data)),
    });
    return getMember(data, 'body');
  }

  private async query<Data>(
    query: DocumentNode,
    variables: Record<string, unknown>,
    { controller, mustBeStored }: FetchOptions = {},
  ): Promise<Data> {
    // The links add to this list through the watcher while the query is under way. A save has to
    // be announced before the query resolves, or the check for an empty list below fails the call.
    const saves: Promise<void>[] = [];
    const watcher: SaveWatcher = { onCacheSave: (save) => saves.push(save) };
    // With `errorPolicy` set to none, GraphQL errors reject the query, so a partial answer does
    // not reach the caller as data.
    const { data } = await this.apolloClient.query<Data>({
      query,
      variables: markPrefetch(variables),
      fetchPolicy: 'no-cache',
      errorPolicy: 'none',
      context: {
        headers: { [OFFLINE_REQUEST_HEADER]: OfflineRequestKind.OFFLINE },
        // Joined with an equal request, this one would share its age and its signal.
        queryDeduplication: false,
        ...withAbortSignal(controller),
        ...watcher,
      },
    });
    if (!mustBeStored) return data;
    if (saves.length === 0) throw new Error('Nobody has stored the answer');
    // One failed save is enough to reject the whole request.
    await Promise.all(saves);
    return data;
  }
}

function toTimes({ from, to }: DateInterval): { from: string; to: string } {
  return { from: toIsoDateTime(from), to: toIsoDateTime(to) };
}

/** The mail API tells its status in the body. */
function isRefusal(answer: unknown): boolean {
  // A body without a numeric status is no refusal.
  return hasKey(answer, 'status') && isNumber(answer.status) && isClientErrorStatus(answer.status);
}
