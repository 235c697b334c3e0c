import { type HorizontalBounds, sticksOut } from './horizontal-bounds';
import { find, getBox, getParent } from './letter-page';
import { restyleEach } from './restyle';

/** The share of the letter's width that all indents together may take from a text. */
const MOST_INDENTS = 1 / 3;
const INDENTS = [
  'margin-left',
  'border-left-width',
  'padding-left',
  'padding-right',
  'border-right-width',
  'margin-right',
];

/**
 * Each answer of a long exchange stands a little further in, and printed pages have wide margins: words need the room.
 * An element's indents take at most half of what those around it have left. So the first ones stay as they are, and
 * however many follow, a text never runs out of width.
 */
export function limitIndents(elements: readonly HTMLElement[], bounds: HorizontalBounds): void {
  const left = new Map<Element | null, number>([
    [find('#mail-scale-wrapper'), bounds.remaining * MOST_INDENTS],
  ]);
  restyleEach(elements, (element) => {
    const style = getComputedStyle(element);
    const indents = INDENTS.map((name) => ({
      name,
      px: Number.parseFloat(style.getPropertyValue(name)) || 0,
    }));
    const sum = indents.reduce((all, { px }) => all + Math.max(0, px), 0);
    const most = (left.get(getParent(element)) ?? 0) / 2;
    left.set(element, most * 2 - Math.min(sum, most));

    const isMoved =
      indents.some(({ px }) => px < 0) || (style.position === 'relative' && style.left !== '0px');
    const isOut = isMoved && sticksOut(getBox(element), bounds);
    if (sum <= most && !isOut) return undefined;
    const share = Math.min(1, most / sum);
    const styles = Object.fromEntries(
      indents.map(({ name, px }) => [name, `${Math.max(0, Math.round(px * share))}px`]),
    );
    if (isOut) Object.assign(styles, { left: '0', right: '0' });
    // Neither the marks of a list nor a first line that hangs out have their old room beside the text.
    if (share < 1)
      Object.assign(styles, {
        'list-style-position': 'inside',
        'text-indent': `calc(${style.textIndent} * ${share})`,
      });
    return styles;
  });
}
