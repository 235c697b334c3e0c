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
  /** The operation has ended. The caller's signal lives as long as its screen, and would keep both for good. */
  stopFollowing(): void;
}

function createAbortHandle(name: AbortHandle['name'], outer: AbortSignal | undefined) {
  const controller = new AbortController();
  let isLive = true;
  const abort = () => {
    if (isLive) controller.abort();
  };
  if (outer?.aborted) abort();
  outer?.addEventListener('abort', abort, { once: true });
  const stopFollowing = () => outer?.removeEventListener('abort', abort);
  return {
    name,
    signal: controller.signal,
    abort,
    stopFollowing,
    reset() {
      isLive = false;
      stopFollowing();
    },
  };
}

/** Both follow the caller's signal. */
export function createAbortHandles(outer: AbortSignal | undefined): AbortHandles {
  const offlineController = createAbortHandle('offline', outer);
  const onlineController = createAbortHandle('online', outer);
  return {
    offlineController,
    onlineController,
    stopFollowing() {
      offlineController.stopFollowing();
      onlineController.stopFollowing();
    },
  };
}
