import { groupByDepth } from './by-depth';
import { getRoom, type HorizontalBounds } from './horizontal-bounds';
import { closest, findAll, getBox, trace } from './letter-page';
import { restyle } from './restyle';

/** Lets blocks of a fixed width give way where it is more than they have, save those inside certain tables. */
export function capBlocks(bounds: HorizontalBounds, tables: string): void {
  const blocks = findAll('#mail-scale-wrapper div, #mail-scale-wrapper textarea').filter(
    (block) => !closest(block, tables),
  );
  trace(`transform block elements ${blocks.length}`);
  // A capped block moves those inside it, but not those beside it: one measuring for each depth is enough.
  for (const level of groupByDepth(blocks)) {
    const wide = level.flatMap((block) => {
      const { direction, minWidth } = getComputedStyle(block);
      const room = getRoom(getBox(block), bounds, direction === 'rtl');
      return block.offsetWidth > room ? [{ block, room, isForced: Number.parseFloat(minWidth) > room }] : [];
    });
    for (const { block, room, isForced } of wide) {
      const minWidth = isForced && !block.style.minWidth ? '0' : '';
      restyle(block, {
        width: '',
        'min-width': minWidth,
        'max-width': `${room}px`,
        'box-sizing': 'border-box',
        // What stood side by side may not have the room for it.
        'flex-wrap': 'wrap',
      });
      trace(`setMaxWidth ${room}px`);
    }
  }
}
