import { type RefObject, useLayoutEffect, useState } from 'react';
import { LINE_HEIGHT_PX } from '../cards/card-room';

/** It stays while the page does: only the first column has to ask, which has the styles worked out there and then. */
let scale: number | undefined;

/** How much larger the phone draws the cards' letters than they were designed. */
export function useLetterScale(cells: RefObject<HTMLElement | null>): number {
  const [letterScale, setLetterScale] = useState(scale ?? 1);
  useLayoutEffect(() => {
    if (!cells.current) return;
    scale ??= Number.parseFloat(getComputedStyle(cells.current).lineHeight) / LINE_HEIGHT_PX || 1;
    setLetterScale(scale);
  }, [cells]);
  return letterScale;
}
