/**
 * Holds one value and calls its subscribers synchronously, in the order they subscribed, whenever
 * a different value is set; subscribing by itself calls nobody.
 */
type Listener<T> = (value: T) => void;

/** A value that changes many times a second, watched without drawing anything again. */
export class ObservableValue<T> {
  private current: T;
  private readonly listeners = new Set<Listener<T>>();

  constructor(value: T) {
    this.current = value;
  }

  get value(): T {
    return this.current;
  }

  set value(value: T) {
    // Compared by identity: an object changed in place and set again is not announced, so set a
    // new object or call notify.
    if (value === this.current) return;
    this.current = value;
    this.notify();
  }

  subscribe(listener: Listener<T>): Listener<T> {
    this.listeners.add(listener);
    return listener;
  }

  unsubscribe(listener: Listener<T>): void {
    this.listeners.delete(listener);
  }

  notify(): void {
    for (const listener of this.listeners) listener(this.current);
  }
}
