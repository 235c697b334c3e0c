/*
 * Resolves settings that may be given either as a fixed value or as a function computing it.
 */
import { type Features, features } from '../features';

export type ConfigurableValue<T, A = unknown> = T | ((store: Features, argument: A) => T);
export type ConfigurableString<A, B> = string | ((first: A, second: B) => string);

type Callable = (...args: unknown[]) => unknown;

const isCallable = (value: unknown): value is Callable => typeof value === 'function';

export function getConfigurableValue<T, A>(value: ConfigurableValue<T, A>, argument: A): T {
  // A value that is itself a function would be called here too, so it has to be wrapped in a
  // function that returns it.
  return (isCallable(value) ? value(features, argument) : value) as T;
}

export function getConfigurableString<A, B>(first: A, second: B, value: ConfigurableString<A, B>): string {
  return typeof value === 'function' ? value(first, second) : value;
}
