/** Work under one key goes one after the other, whether it succeeds or not; under another key it does not wait. */
export function createTurns<Key>() {
  /** Settles when the last work of the key has ended. Only while there is any. */
  const last = new Map<Key, Promise<void>>();

  return {
    isAnyTaken: () => last.size > 0,
    isTaken: (key: Key) => last.has(key),
    take<T>(key: Key, work: () => T | PromiseLike<T>): Promise<T> {
      const result = Promise.resolve(last.get(key)).then(work);
      const end = () => {
        if (last.get(key) === turn) last.delete(key);
      };
      const turn = result.then(end, end);
      last.set(key, turn);
      return result;
    },
  };
}
