/**
 * True when the target itself is a button or link; null gives false.
 */
export function isButtonOrLinkElement(element: EventTarget | null): boolean {
  return element instanceof HTMLButtonElement || element instanceof HTMLAnchorElement;
}
