import { useMemo } from 'react';
import { isFunction } from '@/foundation/guards';

type BoundActions<Creators> = {
  [Name in keyof Creators]: Creators[Name] extends (...args: infer A) => unknown
    ? (...args: A) => void
    : never;
};

/**
 * For each creator of a reducer's actions, a function that dispatches what it makes.
 * @public
 */
export function useBoundActions<Action, Creators extends Record<string, (...args: never[]) => Action>>(
  dispatch: (action: Action) => void,
  creators: Creators,
): BoundActions<Creators> {
  // biome-ignore lint/correctness/useExhaustiveDependencies: creators are mostly written in place, and would be new at every render
  return useMemo(() => {
    const bound = Object.entries(creators)
      .filter(([, create]) => isFunction(create))
      .map(([name, create]) => [name, (...args: never[]) => dispatch(create(...args))]);
    return Object.fromEntries(bound);
  }, [dispatch]);
}
