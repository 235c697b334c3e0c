import type { Unsubscribe } from '@/foundation/state';

/** Listens once, however many hold on to it, and stops when the last of them lets go. */
export function createSharedListener(listen: () => Unsubscribe): () => Unsubscribe {
  let holders = 0;
  let stop: Unsubscribe | undefined;
  return () => {
    holders += 1;
    if (holders === 1) stop = listen();
    return () => {
      holders -= 1;
      if (holders === 0) stop?.();
    };
  };
}
