import { pageConsole } from '@/foundation/page';
export type Listener<T> = (value: T) => void;
export type Unsubscribe = () => void;

/** Whatever can be listened to: a state, the phases of an action, several of them joined. */
export interface Subscribable<T> {
  subscribe(listener: Listener<T>): Unsubscribe;
}

/** Receives each value, and the subject that was told to follow the source. */
export type SourceHandler<T, S> = (value: T, subject: Subject<S>) => void;

/** The set of listeners with which states and actions notify. */
export class Subject<T> implements Subscribable<T> {
  /** In the order in which they were first added. */
  readonly store = new Set<Listener<T>>();

  readonly subscribe = (listener: Listener<T>): Unsubscribe => {
    this.store.add(listener);
    return () => {
      this.store.delete(listener);
    };
  };

  /** One listener's failure stops neither the others nor the caller. */
  dispatch(value: T): void {
    for (const listener of this.store) {
      try {
        listener(value);
      } catch (error) {
        pageConsole.error(error);
      }
    }
  }

  on<V>(source: Subscribable<V>, handler: SourceHandler<V, T>): Unsubscribe {
    return source.subscribe((value) => handler(value, this));
  }

  clearSubscribers(): void {
    this.store.clear();
  }
}

export function createSubject<T>(): Subject<T> {
  return new Subject<T>();
}
