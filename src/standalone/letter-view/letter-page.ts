/** What the native side puts into the page around a letter. */
declare global {
  var MessageRenderJsBridge: {
    messageHeightComputed(devicePixels: number): void;
    onDOMContentLoaded(): void;
    onQuotesStateChanged(areShown: boolean): void;
  };
  var SubmitHandlerJsBridge: { isSubmitFormEnabled(): boolean; onFormSubmitPrevented(): void };
  var contentLoaded: () => void;
  /** Set once the window has loaded, pictures and all. */
  var domLoaded: boolean | undefined;
}

/*
 * A named picture hides the member of that name of the document, a named field that of its form, and a letter
 * chooses its own names. So these go through the prototypes.
 */

/** Without drawings and formulas, which have no styles in every web view. */
export function findAll<E extends HTMLElement = HTMLElement>(selector: string): E[] {
  return findElements(selector).filter((element): element is E => element instanceof HTMLElement);
}

export function findElements(selector: string): Element[] {
  return [...Document.prototype.querySelectorAll.call(document, selector)];
}

export function find(selector: string): HTMLElement {
  const element = Document.prototype.querySelector.call(document, selector);
  if (element instanceof HTMLElement) return element;
  throw new Error(`The letter's page has no ${selector}`);
}

export function getStyle(element: HTMLElement): CSSStyleDeclaration {
  return Reflect.get(HTMLElement.prototype, 'style', element);
}

export function getStyleSheets(): CSSStyleSheet[] {
  return [...Reflect.get(Document.prototype, 'styleSheets', document)];
}

/** Costs far less than its box where hundreds of elements lie in each other. */
export function getWidth(element: HTMLElement): number {
  return Reflect.get(HTMLElement.prototype, 'offsetWidth', element);
}

export function getBox(element: Element): DOMRect {
  return Element.prototype.getBoundingClientRect.call(element);
}

export function getParent(element: Element): Element | null {
  return Reflect.get(Node.prototype, 'parentElement', element);
}

export function getChildren(element: Element): Element[] {
  return [...Reflect.get(Element.prototype, 'children', element)];
}

export function matches(element: Element, selector: string): boolean {
  return Element.prototype.matches.call(element, selector);
}

/** The element itself or the nearest around it. */
export function closest(element: Element, selector: string): HTMLElement | null {
  return Element.prototype.closest.call<Element, [string], HTMLElement | null>(element, selector);
}

export function createElement(tag: string): HTMLElement {
  return Document.prototype.createElement.call(document, tag);
}

export function trace(line: string): void {
  // biome-ignore lint/suspicious/noConsole: the native side reads the web view's console, and this page has no other log
  console.log(line);
}
