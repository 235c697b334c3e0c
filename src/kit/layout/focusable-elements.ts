const FOCUSABLE_SELECTOR = [
  'a[href]',
  'area[href]',
  'input:not([disabled]):not([hidden]):not([type="hidden"]):not([aria-hidden])',
  'select:not([disabled]):not([hidden]):not([aria-hidden])',
  'textarea:not([disabled])',
  'button:not([disabled])',
  'iframe',
  'audio',
  'video',
  '[contenteditable]',
  '[tabindex]:not([tabindex="-1"])',
].join();

const isRadio = (element: HTMLElement): element is HTMLInputElement =>
  element.matches('input[type="radio"][name]');

/** Of radios that belong together Tab reaches one alone: the chosen one, or else the first. */
function leaveOneOfEachGroup(elements: HTMLElement[]): HTMLElement[] {
  const stops = new Map<string, HTMLElement>();
  for (const one of elements) {
    if (isRadio(one) && (one.checked || !stops.has(one.name))) stops.set(one.name, one);
  }
  return elements.filter((one) => !isRadio(one) || stops.get(one.name) === one);
}

/** In the order of the document; when nothing inside can take the focus, the root itself has to. */
export function findFocusableElements(root: HTMLElement): HTMLElement[] {
  const view = root.ownerDocument.defaultView ?? window;
  const displayed = new Map<Element, boolean>([[root, true]]);
  const isDisplayed = (element: Element): boolean => {
    let answer = displayed.get(element);
    if (answer === undefined) {
      const isHidden = view.getComputedStyle(element).display === 'none';
      answer = !isHidden && (!element.parentElement || isDisplayed(element.parentElement));
      displayed.set(element, answer);
    }
    return answer;
  };

  const found = Array.from(root.querySelectorAll<HTMLElement>(FOCUSABLE_SELECTOR)).filter(
    (element) => isDisplayed(element) && view.getComputedStyle(element).visibility !== 'hidden',
  );
  return found.length > 0 ? leaveOneOfEachGroup(found) : [root];
}
