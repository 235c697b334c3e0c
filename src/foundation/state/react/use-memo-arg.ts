import { isDeepEqual } from '../../models/comparison/is-deep-equal';
import { useInitRef } from './use-init-ref';

/** Keeps the same object for as long as its content stays the same. */
export function useMemoArg<T>(value: T): T {
  const kept = useInitRef(() => value);
  if (!isDeepEqual(kept.current, value)) kept.current = value;
  return kept.current;
}
