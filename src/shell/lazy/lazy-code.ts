import type { ChunkLoadError } from './chunk-load-error';

export interface LazyCode {
  /** Fetches the code before it is drawn, and again after a failure. Never fails: whoever draws it tells of that. */
  preload: () => Promise<void>;
  subscribe: (listener: () => void) => () => void;
  getStatus: () => 'missing' | 'loaded' | ChunkLoadError;
}
