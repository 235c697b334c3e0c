/**
 * For places that need a function but have nothing to do.
 */
export function noop(): void {}
