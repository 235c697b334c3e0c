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

/** Newsletters have styles for the whole page, but here that belongs to the app, which pads it as it needs. */
export function keepPageFrame(): void {
  const body = getStyle(find('body'));
  for (const name of [...body]) {
    const value = body.getPropertyValue(name);
    if (value) body.setProperty(name, value, 'important');
  }
  for (const style of [getStyle(find('html')), body]) {
    for (const [name, value] of Object.entries(FRAME)) style.setProperty(name, value, 'important');
  }
}
