import { getOrCreate } from '@/foundation/functions';
import { type EventSource, toEmitterEvent } from './emitter-event';
import { getTypeNames } from './type-names';

/** Called with what was emitted; an object listener is called through its `handleEvent`. */
export type EmitterListener<A extends readonly unknown[] = readonly unknown[]> =
  ((...args: A) => unknown) | { handleEvent(...args: A): unknown };

type ListenerTable = Map<string, object[]>;

const TABLE_KEY = '__emList';
/** An `off` for a whole type never removes more than this from one list. */
const MAX_REMOVED = 100_000;

/**
 * The small event mechanism of the data layer. Extend it, or put its five operations onto any object with
 * `Emitter.apply`; either way the object keeps its own listener table.
 */
export class Emitter {
  static readonly version: string = '0.4.0';
  static readonly Event = toEmitterEvent;
  static readonly getListeners = getListeners;

  static apply<T extends object>(target: T): T & Emitter {
    const { on, off, one, emit, trigger } = Emitter.prototype;
    return Object.assign(target, { on, off, one, emit, trigger });
  }

  /** Several types are separated by whitespace. */
  on<A extends readonly unknown[]>(types: string, listener: EmitterListener<A>): this {
    for (const type of splitTypes(types)) getListeners(this, type).push(listener);
    return this;
  }

  /** Without a listener the types are emptied, without types everything is. */
  off<A extends readonly unknown[]>(types?: string, listener?: EmitterListener<A>): this {
    if (types === undefined) {
      setTable(this, new Map());
      return this;
    }
    for (const type of splitTypes(types)) {
      const listeners = getListeners(this, type);
      if (listener === undefined) listeners.splice(0, MAX_REMOVED);
      else removeListener(listeners, listener);
    }
    return this;
  }

  /** Like `on`, for the next event only. */
  one<A extends readonly unknown[]>(types: string, listener: EmitterListener<A>): this {
    const emitter = this;
    function wrapper(this: unknown, ...args: A): unknown {
      emitter.off(types, wrapper);
      return callListener(listener, this, args);
    }
    return this.on(types, wrapper);
  }

  /**
   * Calls the object's own handler method ("onChange" for "change"), then the listeners, the latest first.
   * `args` is one argument or a list of them. Gives the result of the earliest listener that had one.
   */
  emit(type: string, args?: unknown): unknown {
    const names = getTypeNames(type);
    const listeners = getTable(this)?.get(names.normalized) ?? [];
    const handler: unknown = Reflect.get(this, names.handler);
    if (listeners.length === 0 && typeof handler !== 'function') return undefined;

    // A listener that removes others moves the rest: by their places some would hear the event twice.
    const present = listeners.slice();
    const callArgs = toArguments(args);
    let result: unknown = typeof handler === 'function' ? Reflect.apply(handler, this, callArgs) : undefined;
    for (let index = present.length - 1; index >= 0; index--) {
      const listener = present[index];
      if (!listener || (listeners[index] !== listener && !listeners.includes(listener))) continue;
      result = callListener(listener, this, callArgs) ?? result;
    }
    return result;
  }

  /** Emits an event record, followed by the arguments; what the listeners answered lies in its `result`. */
  trigger(source: EventSource, args?: unknown, details?: unknown): this {
    const event = toEmitterEvent(source);
    event.target ??= this;
    event.details = details;
    event.result = this.emit(event.type, [event, ...toArguments(args)]);
    return this;
  }
}

/** The listeners of a type on any object, in the order of their registration. */
export function getListeners(target: object, type: string): object[] {
  const table = getTable(target) ?? setTable(target, new Map());
  return getOrCreate(table, getTypeNames(type).normalized, () => []);
}

/** Listens past the object's own `on`, which a field of a record may cover. Gives the function that ends it. */
export function listenTo(target: object, types: readonly string[], listener: object): () => void {
  for (const type of types) getListeners(target, type).push(listener);
  return () => {
    for (const type of types) removeListener(getListeners(target, type), listener);
  };
}

function removeListener(listeners: object[], listener: object): void {
  const index = listeners.indexOf(listener);
  if (index >= 0) listeners.splice(index, 1);
}

function getTable(target: object): ListenerTable | undefined {
  return (target as { [TABLE_KEY]?: ListenerTable })[TABLE_KEY];
}

function setTable(target: object, table: ListenerTable): ListenerTable {
  // Hidden, so that copying an emitting record field by field never copies its listeners along.
  Object.defineProperty(target, TABLE_KEY, { value: table, writable: true, configurable: true });
  return table;
}

function callListener(listener: object, context: unknown, args: readonly unknown[]): unknown {
  if (typeof listener === 'function') return Reflect.apply(listener, context, args);
  const { handleEvent } = listener as { handleEvent: (...args: unknown[]) => unknown };
  return Reflect.apply(handleEvent, listener, args);
}

function toArguments(args: unknown): readonly unknown[] {
  if (args === undefined) return [];
  return Array.isArray(args) ? args : [args];
}

function splitTypes(types: string): string[] {
  return types.split(/\s+/).filter((type) => type !== '');
}
