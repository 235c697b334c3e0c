import isEqual from 'fast-deep-equal';

/**
 * Joins two descendants of one state. A field that was changed from outside takes that value; any other keeps what
 * the person has made of it. With nothing of theirs to keep, the answer is the outside state itself.
 */
export function mergeOutsideChange<State extends object>(base: State, outside: State, local: State): State {
  const merged = { ...outside };
  let keepsEdits = false;
  for (const field in local) {
    if (isEqual(local[field], base[field]) || !isEqual(outside[field], base[field])) continue;
    merged[field] = local[field];
    keepsEdits = true;
  }
  return keepsEdits ? merged : outside;
}
