/*
 * Puts together the links that a GraphQL operation passes on its way to the network. Flags and the
 * kind of page decide, when a chain is built, which optional links are in it; a mark in an
 * operation's context sends that one to the REST link instead. Order matters: a link sees the
 * operation before those below it and the answer after them. The recovering links therefore stand
 * above the headers link, and what they send again passes through it once more.
 */
import { ApolloLink, fromPromise, Observable } from '@apollo/client/core';
import { IS_OAUTH_REST_FLAG } from '@/client/http';
import { isSharedCalendarTokenMode } from '@/client/page';
import { ssrFeatureAccessor } from '@/config';
import { EXTERNAL_AUTH, IS_BRALDEN_SUPERAPP, IS_DESKTOP_WEB, IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { createSingleFlight } from '@/foundation/async';
import { MailCoreBridge } from '@/storage/bridge';
import { createKeeperOperationNameLink, endQueryTime, startQueryTime } from '@/telemetry/keeper';
import { createGraphqlHttpLink } from '../transports/graphql-http-link';
import { createRestLink } from '../transports/rest-link';
import { createAccountLink } from './account-link';
import { createAheadLink } from './ahead-link';
import { createHeadersLink } from './headers-link';
import { isSuccessfulResult } from './is-successful-result';
import { createErrorLoggerLink, createReqRespLoggerLink } from './logger-links';
import { getMessengerSignOn } from './messenger-sign-on';
import { createOfflineMarkerLink } from './offline-marker-link';
import { createOrderLink } from './order-link';
import { QueueLink } from './queue-link';

const EVENTS_OPERATION = 'FetchEvents';
const NOTICE_INTERVAL_MS = 1000;

/** Whoever has a calendar only by its link may read that calendar and nothing else. */
const publicOperations = ['PublicUser', 'PublicEvents'];

/**
 * The first notice is due at any time, as now minus this is infinite. It lives outside the link
 * because a page may build a second chain once it knows the user's e-mail.
 */
let lastNoticeAt = Number.NEGATIVE_INFINITY;

function createPublicOnlyLink(): ApolloLink {
  // Other operations complete without a value and never reach the server.
  return new ApolloLink((operation, forward) =>
    publicOperations.includes(operation.operationName) ? forward(operation) : Observable.of(),
  );
}

/** The native side shows that events are on their way; several chains of one page tell it together. */
function createEventsNoticeLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    // With events asked for at 5000, 5400 and 6000 ms, notices go out at 5000 and 6000.
    if (
      operation.operationName === EVENTS_OPERATION &&
      performance.now() - lastNoticeAt >= NOTICE_INTERVAL_MS
    ) {
      lastNoticeAt = performance.now();
      MailCoreBridge.get().sendGraphqlRequestSend();
    }
    return forward(operation);
  });
}

function createQueryTimingLink(): ApolloLink {
  return new ApolloLink((operation, forward) => {
    if (operation.operationName !== EVENTS_OPERATION) return forward(operation);
    startQueryTime();
    return forward(operation).map((result) => {
      // A failed answer ends no timing. This link is below the recovering ones, so an operation
      // sent again starts the time anew.
      if (isSuccessfulResult(result)) endQueryTime();
      return result;
    });
  });
}

function createSuccessNoticeLink(): ApolloLink {
  return new ApolloLink((operation, forward) =>
    forward(operation).map((result) => {
      if (isSuccessfulResult(result)) getMessengerSignOn().reportRequestSuccess();
      return result;
    }),
  );
}

/** What goes first depends on how the user is signed in. */
function createSignInLinks(): ApolloLink[] {
  // Both of these return before the import below, so they do not load the cookie code here.
  if (IS_BRALDEN_SUPERAPP) return [];
  if (EXTERNAL_AUTH) return [new QueueLink()];
  // Without a network now, the next operation asks for them again.
  const links = createSingleFlight(async () =>
    (await import('./cookie-sign-in-links')).createCookieSignInLinks(),
  );
  return [
    new ApolloLink((operation, forward) =>
      fromPromise(links.execute()).flatMap((link) => link.request(operation, forward) ?? Observable.of()),
    ),
  ];
}

/** The way of every operation of the GraphQL client; a REST call in disguise takes a way of its own. */
export function createLinkChain(): ApolloLink {
  // The ahead link comes first, so an operation that gets an early answer skips everything below.
  const chain = ApolloLink.from([
    createAheadLink(),
    createOrderLink(),
    ...createSignInLinks(),
    createAccountLink(),
    ...(isSharedCalendarTokenMode ? [createPublicOnlyLink()] : []),
    ...(IS_IFRAME_IN_SILVANO ? [createEventsNoticeLink()] : []),
    ...(IS_DESKTOP_WEB ? [createQueryTimingLink()] : []),
    ...(ssrFeatureAccessor('ENABLE_ZUNTAL_SSO') ? [createSuccessNoticeLink()] : []),
    createKeeperOperationNameLink(ApolloLink),
    createHeadersLink(),
    createOfflineMarkerLink(),
    createReqRespLoggerLink(),
    createErrorLoggerLink(),
    createGraphqlHttpLink(),
  ]);
  // Decided for each operation anew; a REST call passes none of the links above.
  return ApolloLink.split(
    (operation) => Boolean(operation.getContext()[IS_OAUTH_REST_FLAG]),
    createRestLink(),
    chain,
  );
}
