import type { CSSProperties } from 'react';

/** Of the document's body. */
const LINE_HEIGHT_PX = 16;

/** It stays while the page does. */
let scale: number | undefined;

/** How much larger the phone draws letters than they were designed. */
export function getLetterScale(): number {
  scale ??= Number.parseFloat(getComputedStyle(document.body).lineHeight) / LINE_HEIGHT_PX || 1;
  return scale;
}

/** For what lies over a page: large letters grow less there, or they would leave nothing of the page to be seen. */
export function getFloatingLetters(): CSSProperties | undefined {
  const letters = getLetterScale();
  return letters > 1 ? { display: 'block', fontSize: `${letters ** -0.6}em`, lineHeight: 1.25 } : undefined;
}
