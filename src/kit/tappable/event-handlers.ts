import type { SyntheticEvent } from 'react';

type Handler<Args extends unknown[]> = (...args: Args) => void;

/** One handler that runs all the given ones in order; whatever is no function is passed over. */
export function callAll<Args extends unknown[]>(
  ...handlers: (Handler<Args> | null | undefined | false)[]
): Handler<Args> {
  return (...args) => {
    for (const handler of handlers) if (typeof handler === 'function') handler(...args);
  };
}

// The sets hold handlers of different events, so only "some function" can be said of each.
type HandlerSet = Record<string, unknown>;

export function mergeHandlerSets(
  ...sets: (HandlerSet | null | undefined)[]
): Record<string, Handler<unknown[]>> {
  const merged: Record<string, Handler<unknown[]>> = {};
  for (const set of sets) {
    for (const name of Object.keys(set ?? {})) {
      merged[name] ??= callAll(...sets.map((one) => one?.[name] as Handler<unknown[]> | undefined));
    }
  }
  return merged;
}

export function stopEventPropagation(event: SyntheticEvent | Event): void {
  event.stopPropagation();
}

/** The control's own handler, followed by the caller's where there is one. */
export function join<Event>(
  own: ((event: Event) => void) | false,
  given: ((event: Event) => void) | undefined,
): ((event: Event) => void) | undefined {
  if (!own || !given) return own || given;
  return (event) => {
    own(event);
    given(event);
  };
}
