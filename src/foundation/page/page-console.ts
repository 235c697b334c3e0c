/**
 * The host's console, for the few messages that must appear there rather than in the log: those of code that runs
 * before the log exists, or below it.
 */
// A bare script engine may have none; there only the log's own output asks, and it looks first.
export const pageConsole: Console = globalThis.console;
