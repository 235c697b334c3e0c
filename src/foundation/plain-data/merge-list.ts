import isEqual from 'fast-deep-equal';

interface List<Item> {
  getKey: (item: Item) => string;
  isSame?: (first: Item, second: Item) => boolean;
}

/** The same item may stand in a list twice. */
function byKey<Item>(items: readonly Item[], getKey: (item: Item) => string): Map<string, Item> {
  const map = new Map<string, Item>();
  for (const item of items) {
    let key = getKey(item);
    while (map.has(key)) key += '+';
    map.set(key, item);
  }
  return map;
}

/** What was added, taken out or changed between `before` and `mine`, done to `theirs`. */
export function mergeList<Item>(
  before: readonly Item[],
  mine: readonly Item[],
  theirs: readonly Item[],
  { getKey, isSame = isEqual }: List<Item>,
): readonly Item[] {
  const [known, own, other] = [byKey(before, getKey), byKey(mine, getKey), byKey(theirs, getKey)];
  const isChangedHere = (key: string, item: Item) => {
    const old = known.get(key);
    return old !== undefined && !isSame(old, item);
  };
  const isUntouched =
    own.size === known.size && [...own].every(([key, item]) => known.has(key) && !isChangedHere(key, item));
  if (isUntouched) return theirs;

  // In the order that the person sees.
  const kept = [...own].flatMap(([key, item]) => {
    const current = other.get(key);
    if (current !== undefined) return isChangedHere(key, item) ? item : current;
    return known.has(key) ? [] : item;
  });
  const arrived = [...other].flatMap(([key, item]) => (own.has(key) || known.has(key) ? [] : item));
  return [...kept, ...arrived];
}
