import { type ComponentType, type ReactNode, useEffect, useState, useSyncExternalStore } from 'react';
import { createSubject } from '@/foundation/state';
import { ChunkLoadError } from './chunk-load-error';
import type { LazyCode } from './lazy-code';
import { offerRetry } from './offer-retry';

export type LazyComponent<Props> = ((props: Props) => ReactNode) & LazyCode;

type Loader<Props> = () => Promise<ComponentType<Props>>;

function createLazy<Props extends object>(
  load: Loader<Props>,
  useStatus: (code: LazyCode) => unknown,
): LazyComponent<Props> {
  const changes = createSubject<void>();
  let Loaded: ComponentType<Props> | undefined;
  let failure: ChunkLoadError | undefined;
  let loading: Promise<void> | undefined;

  async function fetchCode(): Promise<void> {
    failure = undefined;
    try {
      Loaded = await load();
    } catch (cause) {
      failure = new ChunkLoadError(cause);
      loading = undefined;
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
    useStatus(code);
    return Loaded ? <Loaded {...props} /> : null;
  }
  return Object.assign(Lazy, code);
}

/**
 * A part of a page whose code comes when it is first needed; until then it draws nothing. If the code cannot be had, the
 * rest of the page goes on without it. React's own `lazy` needs a fallback, and holds back for 300 ms whatever follows one.
 */
export function lazyComponent<Props extends object>(load: Loader<Props>): LazyComponent<Props> {
  return createLazy(load, useIsLoaded);
}

/** Something that fills the screen. Without its code nothing is left to show, and it throws for the error boundary. */
export function lazyScreen<Props extends object>(load: Loader<Props>): LazyComponent<Props> {
  return createLazy(load, useScreenStatus);
}

/** For a file whose default export is a page. */
export function lazyPage<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
): LazyComponent<Props> {
  return lazyScreen(async () => (await load()).default);
}

const nothingToLoad: LazyCode = {
  preload: async () => undefined,
  subscribe: () => () => undefined,
  getStatus: () => 'loaded',
};

function useStatus(code: LazyCode) {
  const status = useSyncExternalStore(code.subscribe, code.getStatus);
  useEffect(() => void code.preload(), [code]);
  return status;
}

function useScreenStatus(code: LazyCode): void {
  const status = useStatus(code);
  // An earlier failure says nothing: the code is about to be fetched again.
  const [earlier] = useState(status);
  if (status instanceof ChunkLoadError && status !== earlier) throw status;
}

/** Fetches the code and tells when it is there. When it cannot be had, the user may have it fetched again. */
export function useIsLoaded(
  code: LazyCode = nothingToLoad,
  onFailure: (code: LazyCode) => void = offerRetry,
): boolean {
  const status = useStatus(code);
  useEffect(() => {
    // An earlier failure says nothing while the code is fetched again.
    if (status instanceof ChunkLoadError && code.getStatus() === status) onFailure(code);
  }, [status, code, onFailure]);
  return status === 'loaded';
}
