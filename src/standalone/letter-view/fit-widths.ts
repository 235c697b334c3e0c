import { isDot } from './fit-pictures';
import { getRoom, type HorizontalBounds } from './horizontal-bounds';
import { find, getBox, getParent, getWidth, getWritten, matches, trace } from './letter-page';
import { restyle } from './restyle';

/** These have a width without being given one. */
const REPLACED = 'img, video, iframe, canvas, object, embed, input, select, textarea, button';
/** The share of the width that words need beside a picture, or they would be torn apart. */
const LEAST_BESIDE = 0.4;
const MARGINS = ['margin-left', 'margin-right'];
const INNER_SPACE = ['padding-left', 'padding-right', 'border-left-width', 'border-right-width'];
/** What stood side by side may not have the room for it. */
const IN_ONE_COLUMN = { 'flex-wrap': 'wrap', 'grid-template-columns': '100%' };

/** As wide as what it holds, unless it is only laid out as a table and can be given another width. */
const isTable = (element: HTMLElement, { display }: CSSStyleDeclaration) =>
  display.startsWith('table-') || (display.endsWith('table') && matches(element, 'table'));

/** How wide an element may be where it stands. */
export type RoomFinder = (element: Element) => number;

/**
 * Lets everything give way that is wider than what it stands in. Tables are as wide as what they hold: they are left
 * to be scaled.
 */
export function fitWidths(
  elements: readonly HTMLElement[],
  bounds: HorizontalBounds,
  isRepeated = false,
): RoomFinder {
  const rooms = new Map<Element | null, number>([[find('#mail-scale-wrapper'), bounds.remaining]]);
  const getRoomIn = (element: Element | null) => rooms.get(element) ?? bounds.remaining;
  const alone: HTMLImageElement[] = [];
  const wide = elements.flatMap((element) => {
    const around = getRoomIn(getParent(element));
    const style = getComputedStyle(element);
    const isReplaced = matches(element, REPLACED);
    if (!isReplaced && /inline$|contents/.test(style.display)) {
      rooms.set(element, around);
      return [];
    }
    const add = (names: readonly string[]) =>
      names.reduce((sum, name) => sum + Math.max(0, Number.parseFloat(style.getPropertyValue(name)) || 0), 0);
    const room = style.position === 'absolute' ? getRoom(getBox(element), bounds) : around - add(MARGINS);
    const findShare = () => {
      const [, percent] = /^([\d.]+)%$/.exec(getWritten(element, 'width')) ?? [];
      const added = style.boxSizing === 'border-box' ? 0 : add(INNER_SPACE);
      return percent ? (around * Number(percent)) / 100 + added : Number.POSITIVE_INFINITY;
    };
    const seen = getWidth(element);
    // A share of what is narrowed itself becomes narrower with it.
    const width = seen > room + 1 ? Math.min(seen, findShare()) : seen;
    const isWide = width > room + 1 && !isTable(element, style);
    rooms.set(element, (isWide ? room : width) - add(INNER_SPACE));
    const isFloating = element instanceof HTMLImageElement && style.float !== 'none';
    if (isFloating && room - width < room * LEAST_BESIDE) alone.push(element);
    const isFixed = () =>
      isReplaced || Number.parseFloat(style.minWidth) > room || getWritten(element, 'width') !== 'auto';
    return isWide && isFixed() ? [{ element, room, isReplaced }] : [];
  });
  for (const { element, room, isReplaced } of wide) {
    restyle(element, { 'min-width': '0', 'max-width': `${room}px`, 'box-sizing': 'border-box' });
    if (!isReplaced) restyle(element, { width: '', ...IN_ONE_COLUMN });
    else if (!isDot(element)) restyle(element, { height: 'auto' });
    trace(`setMaxWidth ${room}px`);
  }
  for (const element of alone) restyle(element, { float: 'none', display: 'block' });
  // What has been narrowed leaves less to those in it.
  if (wide.length > 0 && !isRepeated) return fitWidths(elements, bounds, true);
  return (element) => getRoomIn(getParent(element));
}
