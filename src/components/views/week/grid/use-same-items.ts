import { useState } from 'react';

type List<T> = readonly T[] | undefined;

/** The same list for as long as it holds the same items: a change on one day must not pack the others again. */
export function useSameItems<T>(list: List<T>): List<T> {
  const [kept, setKept] = useState(list);
  if (list?.length === kept?.length && (list ?? []).every((item, index) => item === kept?.[index]))
    return kept;
  setKept(list);
  return list;
}
