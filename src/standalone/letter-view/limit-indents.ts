import { groupByDepth } from './by-depth';
import { TEXT_BLOCKS } from './find-texts';
import { getRoom, type HorizontalBounds } from './horizontal-bounds';
import { closest, findAll, getBox } from './letter-page';
import { restyle } from './restyle';

/** The share of the letter's width that indents must leave to the text. */
const LEAST_TEXT_SHARE = 0.6;
/** Less is the space around the text of a small block. */
const LEAST_INDENT_PX = 24;
const INDENTS = ['margin-left', 'padding-left', 'padding-right', 'margin-right'];
/** What stays between the edge of a box and its text; hardly any inside another one, since dozens may be nested. */
const LIMITED_PADDING = '12px';
const NESTED_PADDING = '1px';

/**
 * Each answer of a long exchange stands a little further in, and printed pages have wide margins: words need the room.
 * What begins outside the letter is moved into it.
 */
export function limitIndents(bounds: HorizontalBounds): void {
  const indented = findAll(`#mail-scale-wrapper div, ${TEXT_BLOCKS}, blockquote, ul, ol, dd`).filter(
    (element) => {
      const box = getBox(element);
      if (box.height === 0 || closest(element, 'table')) return false;
      const styles = element.computedStyleMap();
      // Nothing for "auto": what is centred has room enough.
      const [before = 0, left = 0, right = 0, after = 0] = INDENTS.map(
        (name) => Number.parseFloat(String(styles.get(name))) || 0,
      );
      if (before < 0 && box.left < bounds.left) return true;
      const room = getRoom(box, bounds, getComputedStyle(element).direction === 'rtl');
      const isNarrow = Math.min(box.width, room) - left - right < bounds.remaining * LEAST_TEXT_SHARE;
      const isAlone = before + box.width + after > (element.parentElement?.clientWidth ?? 0) * 0.9;
      const least = element.matches(`div, ${TEXT_BLOCKS}`) ? LEAST_INDENT_PX : 0;
      return isNarrow && isAlone && before + left + right + after > least;
    },
  );
  const limited = groupByDepth(indented).flatMap((level, depth) =>
    level.map((element) => {
      const { paddingLeft, paddingRight } = getComputedStyle(element);
      const most = depth > 0 ? NESTED_PADDING : LIMITED_PADDING;
      return { element, left: `min(${most}, ${paddingLeft})`, right: `min(${most}, ${paddingRight})` };
    }),
  );
  for (const { element, left, right } of limited) {
    restyle(element, {
      'margin-left': '0',
      'padding-left': left,
      'padding-right': right,
      'margin-right': '0',
      // Neither the marks of a list nor a first line that hangs out have room beside the text now.
      'list-style-position': 'inside',
      'text-indent': '0',
    });
  }
}
