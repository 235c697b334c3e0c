/** Who makes the link of a video call. */
export const CallProvider = { TESMAR: 'tesmar', ZUNTAL: 'zuntal', TRUECONF: 'trueconf' } as const;
export type CallProvider = (typeof CallProvider)[keyof typeof CallProvider];

/** Stages of the form's call field. */
export const CallLinkState = {
  FETCH: 'fetch',
  ERROR: 'error',
  COMPLETE: 'complete',
  VALIDATION_ERROR: 'validationError',
  DEFAULT: 'default',
} as const;
export type CallLinkState = (typeof CallLinkState)[keyof typeof CallLinkState];
