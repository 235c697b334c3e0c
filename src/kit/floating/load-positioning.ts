import type { Middleware } from '@floating-ui/dom';

export type Positioning = typeof import('./positioning-library');

let loading: Promise<Positioning> | undefined;

/** A screen full of closed lists and tooltips has nothing to place yet: the library comes with the first that opens. */
export function loadPositioning(): Promise<Positioning> {
  loading ??= import('./positioning-library').catch((error: unknown) => {
    // Without a network now; the next one that opens asks again.
    loading = undefined;
    throw error;
  });
  return loading;
}

/** A step of the library that can be listed before the library is there. Its findings are filed under the name. */
export function defineStep(name: string, make: (library: Positioning) => Middleware): Middleware {
  return { name, fn: async (state) => make(await loadPositioning()).fn(state) };
}
