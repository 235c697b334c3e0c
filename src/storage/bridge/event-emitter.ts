type Listener<A extends unknown[]> = (...args: A) => void;

/** Listeners run in the order in which they were added; what one of them throws reaches the sender. */
export class EventEmitter<Events extends { [Name in keyof Events]: unknown[] }> {
  private listeners: { [Name in keyof Events]?: Listener<Events[Name]>[] } = {};

  on<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    // A new list each time: a listener may come or go while an event is being delivered.
    this.listeners[name] = [...(this.listeners[name] ?? []), listener];
  }

  off<Name extends keyof Events>(name: Name, listener: Listener<Events[Name]>): void {
    this.listeners[name] = this.listeners[name]?.filter((known) => known !== listener);
  }

  emit<Name extends keyof Events>(name: Name, ...args: Events[Name]): void {
    for (const listener of this.listeners[name] ?? []) listener(...args);
  }
}
