import { SvgSprite } from './svg-sprite';

const SPRITE_ID = '__SVG_SPRITE_NODE__';

let pageSprite: SvgSprite | undefined;

/** The page's one sprite, made with the first icon; without a page there is none. */
export function getPageSprite(): SvgSprite | undefined {
  if (typeof document === 'undefined') return undefined;
  if (!pageSprite) {
    pageSprite = new SvgSprite({ id: SPRITE_ID });
    placeWhenBodyExists(pageSprite);
  }
  return pageSprite;
}

function placeWhenBodyExists(sprite: SvgSprite): void {
  const place = () => {
    const served = document.getElementById(SPRITE_ID);
    if (served) sprite.attach(served);
    else sprite.mount(document.body);
  };
  if (document.body) place();
  else document.addEventListener('DOMContentLoaded', place, { once: true });
}
