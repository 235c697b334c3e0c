/*
 * Draws a promo's card into an element and keeps it in step with the page until the returned
 * function is called. Mounting loads the renderer, styles the element, renders, rejects a card
 * that came out empty, and only then starts to follow the theme. Errors and custom actions of the
 * card go to the callbacks in the options.
 */
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import { divkitLog } from '../debug-logger';
import type { TooltipModel } from '../models/tooltip-model';
import { type CardActionOptions, runCardAction } from './card-actions';
import type { WrappedError } from './card-types';
import type { CardTheme, PromoDocument } from './promo-document';
import { setDivkitVariable } from './set-divkit-variable';

export interface CardOptions extends CardActionOptions {
  getTheme: () => CardTheme;
  subscribeTheme: (listener: (theme: CardTheme) => void) => () => void;
  typefaceProvider: (name: string) => string;
  onDivkitError?: (error: WrappedError, id: string) => void;
}

const TYPEFACES = new Map([
  ['title', 'var(--kesto--font_title1--font_family--regular,KorvaloSans,Helvetica,Arial,sans-serif)'],
  ['text', 'var(--kesto--font_text--font_family--regular,Helvetica,Arial,sans-serif)'],
  ['button', 'var(--kesto--font_headline1--font_family--regular)'],
]);

/**
 * A name that is not in the map is passed on as a font family: 'text' gives the variable with its
 * fallbacks, 'Arial' stays 'Arial'.
 */
export function divkitTypeface(name: string): string {
  return TYPEFACES.get(name) ?? name;
}

/**
 * Once the module has loaded, further calls get the same one, so loading it ahead leaves the mount
 * nothing to download.
 */
export const loadCardRenderer = () => import('./card-renderer');

/** A picture has no height until it is there. */
function isDrawn({ firstElementChild: card }: HTMLElement): boolean {
  return Boolean(card?.clientHeight || card?.querySelector('img'));
}

/** Draws the card of a promo, and gives the function that takes it away. */
export async function mountDivkitCard(
  element: HTMLElement,
  item: TooltipModel,
  promo: PromoDocument,
  options: CardOptions,
): Promise<() => void> {
  const { render } = await loadCardRenderer();
  Object.assign(element.style, promo.rootStyle);
  const card = render({
    id: item.id,
    target: element,
    json: promo.json,
    typefaceProvider: options.typefaceProvider,
    onError: ({ error }) => {
      divkitLog.error(error.level, item.id, error.additional);
      options.onDivkitError?.(error, item.id);
    },
    onCustomAction: (action) => runCardAction(action, item, options),
  });
  // A detached element has no layout and measures 0 even with a good card in it, so only a
  // connected one is judged.
  if (element.isConnected && !isDrawn(element)) {
    // Its frame may be as large as the screen, and would take every tap.
    card.$destroy();
    throw new CoreError(`Promo "${item.id}" has drawn nothing`, { kind: 'PROMO/EMPTY_CARD' });
  }
  if (promo.setChildrenFullHeight) {
    for (const child of element.querySelectorAll<HTMLElement>(':scope > *')) child.style.height = '100%';
  }
  setTimeout(() => item.updatePositionThrottled());

  let isMounted = true;
  let theme = options.getTheme();
  // Always the latest: the pictures of an earlier theme may be the last to arrive.
  const showTheme = () => isMounted && setDivkitVariable(card, 'appTheme', theme);
  // The first theme is set at once, while a later change waits for its pictures.
  showTheme();
  const unsubscribe = options.subscribeTheme((next) => {
    theme = next;
    item.forgetPreload();
    item.props.preloadingImages = promo.preloadImages?.[next] ?? item.props.preloadingImages;
    // A failed preload must not hold the theme back, so its error is dropped. If the theme goes
    // dark and then light before any picture is there, both preloads end by setting 'light'.
    void item.preload().catch(noop).then(showTheme);
  });

  return () => {
    // Cleared first, so that a preload still under way leaves the destroyed card alone.
    isMounted = false;
    unsubscribe();
    card.$destroy();
  };
}
