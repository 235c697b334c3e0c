import type { ResolverMap } from '../resolvers/resolver-map';

const answerNothing = (): never[] => [];

/** Root fields whose empty answers keep a screen working until the server can be asked. */
export const STUB_RESOLVERS: ResolverMap = {
  freebusy: answerNothing,
  freebusySingle: ({ forUser }) => ({ user: forUser, freebusy: [], tentative: [] }),
  intersectingEvents: answerNothing,
  seriesByEvent: answerNothing,
  seriesByRRule: answerNothing,
};
