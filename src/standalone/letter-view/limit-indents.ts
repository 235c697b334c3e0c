import { type HorizontalBounds, sticksOut } from './horizontal-bounds';
import { find, getBox, getParent, getWritten } from './letter-page';
import { restyle } from './restyle';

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
  const limited = elements.flatMap((element) => {
    const style = getComputedStyle(element);
    let indents = INDENTS.map((name) => ({ name, px: Number.parseFloat(style.getPropertyValue(name)) || 0 }));
    const most = (left.get(getParent(element)) ?? 0) / 2;
    // What is centred stands in the middle of the room that it has.
    if (add(indents) > most && getWritten(element, 'margin-left') === 'auto') {
      indents = indents.filter(({ name }) => !name.startsWith('margin'));
    }
    const sum = add(indents);
    // A table that will be shrunk shrinks the indents in it, too.
    const growth =
      element instanceof HTMLTableElement ? Math.max(1, element.offsetWidth / bounds.remaining) : 1;
    left.set(element, (most * 2 - Math.min(sum, most)) * growth);

    const isMoved =
      indents.some(({ px }) => px < 0) ||
      (style.position === 'relative' && Math.abs(Number.parseFloat(style.left)) > 0);
    const isOut = isMoved && sticksOut(getBox(element), bounds);
    const share = sum > most ? most / sum : 1;
    return share < 1 || isOut ? [{ element, indents, isOut, share, textIndent: style.textIndent }] : [];
  });
  for (const { element, indents, isOut, share, textIndent } of limited) {
    if (isOut) restyle(element, { left: '0', right: '0' });
    for (const { name, px } of indents) {
      restyle(element, { [name]: `${Math.max(0, Math.round(px * share))}px` });
    }
    if (share === 1) continue;
    // Neither the marks of a list nor a first line that hangs out have their old room beside the text.
    restyle(element, {
      'list-style-position': 'inside',
      'text-indent': `calc(${textIndent} * ${share})`,
    });
  }
}

function add(indents: readonly { px: number }[]): number {
  return indents.reduce((sum, { px }) => sum + Math.max(0, px), 0);
}
