import { useEffect, useState } from 'react';

function createBatch() {
  let queue: FrameRequestCallback[] = [];
  let frame: number | undefined;
  return {
    add: (callback: FrameRequestCallback) => {
      queue.push(callback);
      frame ??= requestAnimationFrame((time) => {
        const due = queue;
        queue = [];
        frame = undefined;
        for (const run of due) run(time);
      });
    },
    cancel: () => {
      if (frame !== undefined) cancelAnimationFrame(frame);
      frame = undefined;
      queue = [];
    },
  };
}

/** Runs the callback in the next frame, at first and after each change of the dependencies. Gives a way to cancel. */
export function useAnimationFrameBatch(
  callback: FrameRequestCallback,
  deps: readonly unknown[] = [],
): () => void {
  const [batch] = useState(createBatch);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the caller names the dependencies
  useEffect(() => batch.add(callback), deps);
  useEffect(() => batch.cancel, [batch]);
  return batch.cancel;
}
