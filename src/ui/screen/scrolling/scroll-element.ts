/** The id of the container of a page that scrolls as a whole. */
export const SCROLL_ELEMENT_ID = 'scrollElement_Id';

export function getScrollElement(selector?: string): HTMLElement | null {
  return selector
    ? document.querySelector<HTMLElement>(selector)
    : document.getElementById(SCROLL_ELEMENT_ID);
}

export function getScrollTop(element: Element | Window | null = getScrollElement()): number {
  return (element instanceof Element ? element : document.documentElement).scrollTop;
}
