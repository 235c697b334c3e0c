export const TITLE_ATTRIBUTES = ['title', 'data-title'];

export function isTitled(element: Element): boolean {
  return TITLE_ATTRIBUTES.some((name) => element.hasAttribute(name));
}

export function getTitleText(element: Element): string {
  return element.getAttribute('data-title') || element.getAttribute('title') || '';
}

/** The element and its ancestors, the nearest first. */
export function getChain(element: Element): Element[] {
  return element.parentElement ? [element, ...getChain(element.parentElement)] : [element];
}

/** Those of the ancestors too: the browser would show the nearest title that is left. */
export function moveTitlesAway(target: Element): void {
  renameAlongChain(target, 'title', 'data-title');
}

export function moveTitlesBack(target: Element): void {
  renameAlongChain(target, 'data-title', 'title');
}

function renameAlongChain(target: Element, from: string, to: string): void {
  for (const element of getChain(target)) {
    const text = element.getAttribute(from);
    if (text === null) continue;
    element.setAttribute(to, text);
    element.removeAttribute(from);
  }
}
