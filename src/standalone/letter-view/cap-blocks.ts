import { getRoomFrom, type HorizontalBounds, readPixels } from './horizontal-bounds';
import { findAll, getBox, trace } from './letter-page';
import { SCALED_CLASS } from './scale-tables';

const getFixedWidth = ({ style }: HTMLElement) => readPixels(style.width || style.minWidth);

/** Lets blocks of a fixed width give way where it is more than they have. */
export function capBlocks(bounds: HorizontalBounds): void {
  const blocks = findAll('#mail-scale-wrapper div[style], #mail-scale-wrapper textarea[style]');
  trace(`transform block elements ${blocks.length}`);
  const fixed = blocks.filter(
    (block) => getFixedWidth(block) >= 0 && !block.closest(`table.${SCALED_CLASS}`),
  );
  // A capped block moves those inside it, but not those beside it: one measuring for each depth is enough.
  for (const level of groupByDepth(fixed)) {
    const measured = level.map((block) => ({ block, room: getRoomFrom(getBox(block).left, bounds) }));
    for (const { block, room } of measured) {
      if (getFixedWidth(block) <= room) continue;
      Object.assign(block.style, { minWidth: '', width: '', maxWidth: `${room}px`, boxSizing: 'border-box' });
      trace(`setMaxWidth ${room}px`);
    }
  }
}

/** Elements in the document's order, by how many of the others they lie in. */
function groupByDepth(elements: readonly HTMLElement[]): HTMLElement[][] {
  const levels: HTMLElement[][] = [];
  const around: HTMLElement[] = [];
  for (const element of elements) {
    while (around.length > 0 && !around[around.length - 1]?.contains(element)) around.pop();
    const level = levels[around.length] ?? [];
    levels[around.length] = level;
    level.push(element);
    around.push(element);
  }
  return levels;
}
