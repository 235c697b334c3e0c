export { ChunkLoadError } from './chunk-load-error';
export { type LazyCode, type LazyComponent, lazyComponent, lazyPage, useIsLoaded } from './lazy-component';
