/*
 * Passes one listener to several sources and joins their unsubscribes into one, which empties its
 * list so that repeated calls do nothing.
 */
import type { Listener, Subscribable, Unsubscribe } from './subject';

/** Joins several subscribables into one. */
export function anyOf<T>(...sources: Subscribable<T>[]): Subscribable<T> {
  return {
    subscribe(listener: Listener<T>): Unsubscribe {
      const subscriptions = sources.map((source) => source.subscribe(listener));
      return () => {
        for (const unsubscribe of subscriptions.splice(0)) unsubscribe();
      };
    },
  };
}
