import { restyle } from './restyle';

/** Less is the tail of a letter; and a box of no height hides its text on purpose. */
const NOTICEABLE_PX = 4;

/** In less width, text takes more lines: a box of a fixed height would cut them off or lay them over what follows. */
export function growBoxes(elements: readonly HTMLElement[]): void {
  const full = elements
    .filter((box) => box.clientHeight > NOTICEABLE_PX && box.scrollHeight > box.offsetHeight + NOTICEABLE_PX)
    .map((box) => ({ box, height: box.scrollHeight + box.offsetHeight - box.clientHeight }));
  for (const { box, height } of full) {
    restyle(box, { height: 'auto', 'max-height': 'none', 'min-height': `${height}px` });
  }
}
