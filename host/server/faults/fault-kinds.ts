/** What a fault switch can do to a request. Services add kinds of their own. */
export const requestFaults = [
  /** Answers with the status `value` without doing the work. */
  'status',
  /** Answers with the GraphQL error `value`; with `value.partial` the work is done and the rest stays. */
  'graphql-error',
  /** Does the work, then drops the connection. */
  'lost-answer',
  'drop',
  'empty',
  'broken',
  /** Answers `value` ms later. */
  'delay',
  'hang',
  /** Holds the answer back until the next matching request has its own. */
  'reorder',
  /** Asks for the anti-bot challenge at `value`, an address without its scheme. */
  'challenge',
  /** Answers with the text `value`. */
  'body',
] as const;

/** What a fault switch can do to a bridge message as it arrives. */
export const messageFaults = [
  /** Nobody hears it. */
  'hang',
  /** Heard `value` ms later. */
  'delay',
  /** Answered with the reply `value`. */
  'answer',
] as const;

/** Looked at when a web view loads: the native side does not offer the message, or fails in the call. */
export const messageFaultsAtLoad = ['missing', 'throws'] as const;
