/**
 * Ignores whatever it is called with and returns undefined.
 */
export function noop(): void {}
