export type AbortHandle = ReturnType<typeof createAbortHandle>;
export type AbortHandles = ReturnType<typeof createAbortHandles>;

/** Gives up one part of an operation, unless that part shall go on. */
function createAbortHandle(name: 'offline' | 'online') {
  const controller = new AbortController();
  let isLive = true;
  return {
    name,
    signal: controller.signal,
    abort() {
      if (isLive) controller.abort();
    },
    /** From now on `abort` does nothing. */
    reset() {
      isLive = false;
    },
  };
}

/** Both follow the caller's signal, and end with the operation. */
export function createAbortHandles(end: AbortSignal, outer: AbortSignal | undefined) {
  const offlineController = createAbortHandle('offline');
  const onlineController = createAbortHandle('online');
  const abort = () => {
    // The caller's signal lives as long as its screen, and would keep both for good.
    outer?.removeEventListener('abort', abort);
    offlineController.abort();
    onlineController.abort();
  };
  end.addEventListener('abort', abort);
  outer?.addEventListener('abort', abort);
  if (outer?.aborted) abort();
  return { offlineController, onlineController };
}
