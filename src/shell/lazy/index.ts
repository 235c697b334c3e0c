export { ChunkLoadError } from './chunk-load-error';
export type { LazyCode } from './lazy-code';
export { type LazyComponent, lazyComponent, lazyPage, lazyScreen, useIsLoaded } from './lazy-component';
export { messages as lazyMessages } from './messages';
