/** Gives up one part of an operation, unless that part has ended. */
export interface AbortHandle {
  readonly name: 'offline' | 'online';
  readonly signal: AbortSignal;
  abort(): void;
  /** From now on `abort` does nothing. */
  reset(): void;
}

export interface AbortHandles {
  offlineController: AbortHandle;
  onlineController: AbortHandle;
}

function createAbortHandle(name: AbortHandle['name'], outer: AbortSignal | undefined): AbortHandle {
  const controller = new AbortController();
  let isLive = true;
  const abort = () => {
    if (isLive) controller.abort();
  };
  if (outer?.aborted) abort();
  outer?.addEventListener('abort', abort, { once: true });
  return {
    name,
    signal: controller.signal,
    abort,
    reset() {
      isLive = false;
      outer?.removeEventListener('abort', abort);
    },
  };
}

/** Both follow the caller's signal. */
export function createAbortHandles(outer: AbortSignal | undefined): AbortHandles {
  return {
    offlineController: createAbortHandle('offline', outer),
    onlineController: createAbortHandle('online', outer),
  };
}
