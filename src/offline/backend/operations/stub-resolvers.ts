const answerNothing = (): never[] => [];

/** Root fields whose empty answers keep a screen working until the server can be asked. */
export const STUB_RESOLVERS = {
  freebusy: answerNothing,
  freebusySingle: ({ forUser }: { forUser: string }) => ({ user: forUser, freebusy: [], tentative: [] }),
  intersectingEvents: answerNothing,
  seriesByEvent: answerNothing,
  seriesByRRule: answerNothing,
};
