import { find, getStyle } from './letter-page';

const FRAME = {
  display: 'block',
  position: 'static',
  float: 'none',
  zoom: '1',
  width: 'auto',
  'min-width': '0',
  'max-width': 'none',
  height: 'auto',
  'min-height': '0',
  'max-height': 'none',
  margin: '0',
  visibility: 'visible',
  'writing-mode': 'horizontal-tb',
};

/**
 * Letters have styles for the whole page and for every "div" in it, but here the page belongs to the app, which pads it
 * as it needs.
 */
export function keepPageFrame(): void {
  const body = getStyle(find('body'));
  for (const name of [...body]) {
    const value = body.getPropertyValue(name);
    if (value) body.setProperty(name, value, 'important');
  }
  const wrappers = [find('#mail-padding-wrapper'), find('#mail-scale-wrapper')].map(getStyle);
  for (const style of [getStyle(find('html')), body, ...wrappers]) {
    for (const [name, value] of Object.entries(FRAME)) style.setProperty(name, value, 'important');
  }
  for (const style of wrappers) {
    for (const name of ['padding', 'border']) style.setProperty(name, '0', 'important');
    // What is placed by coordinates belongs into the letter, and a long word into its line.
    style.setProperty('position', 'relative', 'important');
    style.setProperty('overflow-wrap', 'break-word', 'important');
  }
}
