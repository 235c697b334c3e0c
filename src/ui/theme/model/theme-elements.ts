import { sleep } from '@/foundation/async';
import { createStyleElement, getGlobalVexorSync } from '@/foundation/page';

/** What a variant of a theme puts on the page. */
export interface ThemeElements {
  link: HTMLLinkElement;
  style: HTMLStyleElement;
}

const checkIntervalMs = 10;

let current: ThemeElements | undefined;
/** On the page beside the current ones, and not yet in effect. */
let coming: ThemeElements | undefined;

const getContainer = () => document.getElementById('css-bundle-theme');

export function createLink(href: string): HTMLLinkElement {
  const link = document.createElement('link');
  link.rel = 'stylesheet';
  link.type = 'text/css';
  link.href = href;
  return link;
}

export function createStyle(text: string): HTMLStyleElement {
  const style = createStyleElement();
  style.setAttribute('type', 'text/css');
  style.textContent = text;
  return style;
}

/** Each theme's style sheet writes its id on the container. */
export function isThemeDeclared(id: string): boolean {
  const container = getContainer();
  if (!container) return false;
  const { content, fontFamily } = getComputedStyle(container);
  return `${content} ${fontFamily}`.includes(id);
}

function remove(elements: ThemeElements | undefined): void {
  elements?.style.remove();
  elements?.link.remove();
}

/** The current ones stay: others that are still on their way do not take their place. */
export function keepThemeElements(): void {
  remove(coming);
  coming = undefined;
}

/**
 * Takes the old elements away only when the new ones are in effect, so that the page is never without styles. Of two
 * swaps that overlap the later one wins.
 */
export async function swapThemeElements(
  next: ThemeElements,
  { isInEffect, timeoutMs }: { isInEffect: () => boolean; timeoutMs: number },
): Promise<void> {
  const container = getContainer();
  if (!container) throw new Error('The page has no place for themes');
  remove(coming);
  coming = next;
  container.append(next.link, next.style);

  const deadline = Date.now() + timeoutMs;
  while (coming === next && !isInEffect() && Date.now() < deadline) await sleep(checkIntervalMs);
  if (coming !== next) throw new Error('Another theme was applied meanwhile');
  coming = undefined;
  if (!isInEffect()) {
    getGlobalVexorSync()?.send('theme_wait_apply_error');
    remove(next);
    throw new Error(`The style sheet did not come into effect: ${next.link.href}`);
  }
  remove(current);
  current = next;
}
