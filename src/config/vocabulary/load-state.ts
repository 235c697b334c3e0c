/** State of a list that loads page by page. */
export const LoadState = {
  INITIAL: 'INITIAL',
  PROCESS: 'PROCESS',
  /** There is a further page. */
  NEED_LOAD: 'NEED_LOAD',
  LOADED: 'LOADED',
  ERROR: 'ERROR',
} as const;
export type LoadState = (typeof LoadState)[keyof typeof LoadState];
