import { listen } from '@/foundation/functions';

export type AbortHandles = ReturnType<typeof createAbortHandles>;

/** One for each part of an operation. Both follow the caller's signal, and end with the operation. */
export function createAbortHandles(end: AbortSignal, outer: AbortSignal | undefined) {
  const offlineController = new AbortController();
  const onlineController = new AbortController();
  const followers = new Set([offlineController, onlineController]);
  const abort = () => {
    // The caller's signal lives as long as its screen, and would keep both for good.
    stopFollowing?.();
    for (const follower of followers) follower.abort();
  };
  const stopFollowing = outer && listen(outer, 'abort', abort);
  end.addEventListener('abort', abort);
  if (outer?.aborted) abort();
  return {
    offlineController,
    onlineController,
    /** From now on only `onlineController` itself can end the request. */
    letRequestGoOn: () => followers.delete(onlineController),
  };
}
