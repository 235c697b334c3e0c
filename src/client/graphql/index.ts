export { getEventCacheId } from './cache/event-cache-id';
export { logCacheRead } from './cache/log-cache-read';
export { removeCachedEvents } from './cache/remove-cached-events';
export { getDefaultFetchPolicy, setDefaultFetchPolicy } from './default-fetch-policy';
export { type GraphqlClient, getApolloClient } from './get-apollo-client';
export { type MessengerSignOn, setupMessengerSignOn } from './links/messenger-sign-on';
export { OFFLINE_REQUEST_HEADER, OfflineRequestKind } from './links/offline-marker-link';
