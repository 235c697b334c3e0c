/** How long a test waits for something to come true. The libraries' own one second is soon over on a busy machine. */
export const PATIENCE_MS = 30_000;
