import { type ComponentType, type ReactNode, useEffect, useSyncExternalStore } from 'react';
import { createSubject } from '@/foundation/state';
import { ChunkLoadError } from './chunk-load-error';

export interface LazyCode {
  /** Fetches the code before it is drawn. Never fails: a failure is thrown by whoever draws. */
  preload: () => Promise<void>;
  subscribe: (listener: () => void) => () => void;
  getStatus: () => 'missing' | 'loaded' | ChunkLoadError;
}

export type LazyComponent<Props> = ((props: Props) => ReactNode) & LazyCode;

/**
 * A component whose code comes when it is first needed; until then it draws nothing. React's own `lazy` needs a
 * fallback, and holds back for 300 ms whatever follows one.
 */
export function lazyComponent<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): LazyComponent<Props> {
  const changes = createSubject<void>();
  let Loaded: ComponentType<Props> | undefined;
  let failure: ChunkLoadError | undefined;
  let loading: Promise<void> | undefined;

  async function fetchCode(): Promise<void> {
    try {
      Loaded = await load();
    } catch (cause) {
      failure = new ChunkLoadError(cause);
    }
    changes.dispatch();
  }

  const code: LazyCode = {
    preload: () => {
      loading ??= fetchCode();
      return loading;
    },
    subscribe: changes.subscribe,
    getStatus: () => failure ?? (Loaded ? 'loaded' : 'missing'),
  };

  // biome-ignore lint/correctness/noComponentHookFactories: made once for each registry line, never while drawing.
  function Lazy(props: Props) {
    useIsLoaded(code);
    return Loaded ? <Loaded {...props} /> : null;
  }
  return Object.assign(Lazy, code);
}

/** For a file whose default export is a page. */
export function lazyPage<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
): LazyComponent<Props> {
  return lazyComponent(async () => (await load()).default);
}

const nothingToLoad: LazyCode = {
  preload: async () => undefined,
  subscribe: () => () => undefined,
  getStatus: () => 'loaded',
};

/** Fetches the code and tells when it is there. Throws, for the error boundary, when it cannot be had. */
export function useIsLoaded(code: LazyCode = nothingToLoad): boolean {
  const status = useSyncExternalStore(code.subscribe, code.getStatus);
  useEffect(() => void code.preload(), [code]);
  if (status instanceof ChunkLoadError) throw status;
  return status === 'loaded';
}
