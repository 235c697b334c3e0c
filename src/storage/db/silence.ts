/** As long as the calendar waits for its server. */
export const LONGEST_ANSWER_MS = 20_000;
/** The same while the database is silent: one piece of work may be a dozen calls. */
export const SILENT_WAIT_MS = 1000;
