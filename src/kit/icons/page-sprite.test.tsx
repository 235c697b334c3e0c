/*
 * Draws icons on a page that already holds a sprite, then checks the sprite's symbols and the
 * icons' classes and sizes.
 */
import { expect, it } from 'vitest';
import { draw } from '../testing/draw';
import { Icon16Done, Icon20Dropdown } from './icons.generated';

it('takes over the sprite that the page was served with, and adds each new drawing once', () => {
  // Must come before the first icon is drawn: the served sprite is looked for once, when the
  // page's sprite is made.
  document.body.innerHTML =
    '<svg id="__SVG_SPRITE_NODE__"><symbol id="done_16" viewBox="0 0 16 16"></symbol></svg>';
  draw(
    <>
      <Icon16Done />
      <Icon20Dropdown className="own" />
      <Icon20Dropdown width="40" height="left" />
    </>,
  );
  const sprites = document.querySelectorAll('#__SVG_SPRITE_NODE__');
  expect(sprites).toHaveLength(1);
  expect(Array.from(sprites[0]?.children ?? [], ({ id }) => id)).toEqual(['done_16', 'dropdown_20']);

  const [first, second] = Array.from(document.querySelectorAll('.kestoIcon--dropdown_20'));
  expect(first?.getAttribute('class')).toBe(
    'kestoIcon kestoIcon--20 kestoIcon--w-20 kestoIcon--h-16 kestoIcon--dropdown_20 own',
  );
  // "left" is no number, so the icon's own height of 16 stays.
  expect([second?.getAttribute('width'), second?.getAttribute('height')]).toEqual(['40', '16']);
});
