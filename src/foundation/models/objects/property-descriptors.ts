import { once } from 'es-toolkit';

interface LazyProperty<T> {
  get(): T;
  /** Its result becomes the value; the getter is then never called. */
  set?(value: T): T;
  configurable?: boolean;
  enumerable?: boolean;
}

/** @public */
export function defineProperty<T extends object>(
  target: T,
  name: PropertyKey,
  descriptor: PropertyDescriptor,
): T {
  return Object.defineProperty(target, name, descriptor);
}

export function defineProperties<T extends object>(target: T, descriptors: PropertyDescriptorMap): T {
  return Object.defineProperties(target, descriptors);
}

/**
 * A value that copying or listing the fields of its object passes over.
 * @public
 */
export function getHiddenPropertyDescriptor(value: unknown, isWritable = true): PropertyDescriptor {
  return { value, enumerable: false, configurable: false, writable: isWritable };
}

/** A value that is worked out on its first read. */
export function getLazyPropertyDescriptor<T>(property: (() => T) | LazyProperty<T>): PropertyDescriptor {
  const {
    get,
    set,
    configurable = false,
    enumerable = false,
  } = typeof property === 'function' ? { get: property } : property;
  let kept: { value: T } | undefined;
  return {
    configurable,
    enumerable,
    get() {
      kept ??= { value: get() };
      return kept.value;
    },
    set:
      set &&
      ((value: T) => {
        kept = { value: set(value) };
      }),
  };
}

/** Calls the function once, however often the result is asked for. */
export const lazyValue: <T>(make: () => T) => () => T = once;
