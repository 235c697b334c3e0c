import { type HorizontalBounds, LEAST_SHARE } from './horizontal-bounds';
import { closest, getWidth, matches } from './letter-page';
import { restyleEach } from './restyle';

/** These have a width without being given one. */
const REPLACED = 'img, video, iframe, canvas, object, embed, input, select, textarea, button';
const MARGINS = ['margin-left', 'margin-right'];
const INNER_SPACE = ['padding-left', 'padding-right', 'border-left-width', 'border-right-width'];
/** What stood side by side may not have the room for it. */
const IN_ONE_COLUMN = { 'flex-wrap': 'wrap', 'grid-template-columns': '100%' };

/** As wide as what it holds, unless it is only laid out as a table and can be given another width. */
const isTable = (element: HTMLElement, { display }: CSSStyleDeclaration) =>
  display.startsWith('table-') || (display.endsWith('table') && matches(element, 'table'));

/** Lets everything give way that is wider than what it stands in. Tables are left to be scaled, with their pictures. */
export function fitWidths(elements: readonly HTMLElement[], { remaining }: HorizontalBounds): void {
  restyleEach(elements, (element) => {
    const style = getComputedStyle(element);
    const hasWidth = matches(element, REPLACED)
      ? !closest(element, 'table')
      : !/inline$|contents/.test(style.display);
    if (!hasWidth || isTable(element, style)) return undefined;
    const isWide = getWidth(element) > remaining + 1;
    const around = [
      ...(style.position === 'absolute' ? ['left'] : MARGINS),
      ...(isWide || style.boxSizing === 'border-box' ? [] : INNER_SPACE),
    ].reduce((sum, name) => sum + Math.max(0, Number.parseFloat(style.getPropertyValue(name)) || 0), 0);
    const room = `max(${LEAST_SHARE * 100}%, 100% - ${around}px)`;
    const { minWidth, maxWidth } = style;
    const styles: Record<string, string> = {
      'max-width': maxWidth === 'none' ? room : `min(${maxWidth}, ${room})`,
    };
    if (Number.parseFloat(minWidth) > 0) styles['min-width'] = `min(${minWidth}, ${room})`;
    if (isWide) Object.assign(styles, { 'box-sizing': 'border-box', ...IN_ONE_COLUMN });
    return styles;
  });
}
