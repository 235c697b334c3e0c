/** With these begin the statistics of the REST proxy; each caller names its own. */
export const REST_PROXY_PREFIXES = {
  GQL_PREFIX: 'gql',
  LEGACY_PREFIX: 'legacy',
  CALLS_PREFIX: 'calls',
  SMART_SUGGEST: 'smart-suggest',
  ZUNTAL_SMART_SUGGEST: 'zuntal-smart-suggest',
  CLOUD_PREFIX: 'cloud',
} as const;

export const API_PREFIXES = {
  PUBLIC_API: '/api/v1',
  PRIVATE_API: '/api/v1/private',
  ZIP_API: '/api/v3',
} as const;

/** A GraphQL operation with this in its context is a REST call in disguise. */
export const IS_OAUTH_REST_FLAG = 'IS_OAUTH_REST_FLAG';
/**
 * For what has to know what others have just done: offline mode's own copy answers a question only without a network, and
 * takes no such change.
 */
export const IS_SERVER_FIRST_FLAG = 'IS_SERVER_FIRST_FLAG';
