import { restyleEach } from './restyle';

/** Less is the tail of a letter; and a box of no height hides its text on purpose. */
const NOTICEABLE_PX = 4;

/** In less width, text takes more lines: a box of a fixed height would cut them off or lay them over what follows. */
export function growBoxes(elements: readonly HTMLElement[]): void {
  restyleEach(elements, ({ clientHeight, scrollHeight, offsetHeight }) => {
    const isFull = clientHeight > NOTICEABLE_PX && scrollHeight > offsetHeight + NOTICEABLE_PX;
    if (!isFull) return undefined;
    const height = scrollHeight + offsetHeight - clientHeight;
    return { height: 'auto', 'max-height': 'none', 'min-height': `${height}px` };
  });
}
