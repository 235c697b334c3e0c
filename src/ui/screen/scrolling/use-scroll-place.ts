import { useMemo } from 'react';
import { useLocation } from 'react-router';

const places = new Map<string, number>();

/** How far a page was scrolled, for whoever comes back to its entry in the history. A page with several lists names them. */
export function useScrollPlace(list = '') {
  const { pathname, key } = useLocation();
  const entry = [pathname, key, list].join();
  return useMemo(
    () => ({
      get: () => places.get(entry),
      keep: (scroller: Element) => void places.set(entry, scroller.scrollTop),
    }),
    [entry],
  );
}
