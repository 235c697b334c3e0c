import { useEffect, useReducer } from 'react';
import { createOpenPromise } from '@/foundation/async';

interface Activity {
  /** Mutations started and not yet settled. */
  readonly active: number;
  /** Resolves when all that have started so far have settled. */
  readonly queue: Promise<unknown>;
}

/** By mutation hook: all components that use one share its record. */
const activities = new WeakMap<object, Activity>();

/** Counts a mutation in; the result counts it out again. */
export function takeActivitySlot(hook: object): () => void {
  const slot = createOpenPromise<void>();
  const before = activities.get(hook);
  activities.set(hook, {
    active: (before?.active ?? 0) + 1,
    queue: Promise.all([before?.queue, slot.promise]),
  });
  return () => {
    const current = activities.get(hook);
    if (current) activities.set(hook, { ...current, active: current.active - 1 });
    slot.resolve();
  };
}

/** A start shows at the component's next render; the end draws it again. */
export function useModelMutationActivity(hook: object): { active: number; loading: boolean } {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const activity = activities.get(hook);
  const active = activity?.active ?? 0;
  const awaited = active > 0 ? activity?.queue : undefined;
  useEffect(() => {
    let isAwaited = true;
    void awaited?.then(() => isAwaited && redraw());
    return () => {
      isAwaited = false;
    };
  }, [awaited]);
  return { active, loading: active > 0 };
}
