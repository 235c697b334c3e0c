/** Of the document's body. */
const LINE_HEIGHT_PX = 16;

/** It stays while the page does. */
let scale: number | undefined;

/** How much larger the phone draws letters than they were designed. */
export function getLetterScale(): number {
  scale ??= Number.parseFloat(getComputedStyle(document.body).lineHeight) / LINE_HEIGHT_PX || 1;
  return scale;
}
