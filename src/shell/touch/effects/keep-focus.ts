const BUTTONS = 'button:not([tabindex="-1"]), a[href], [role="button"]';

const findButtons = (page: Element) => [...page.querySelectorAll<HTMLElement>(BUTTONS)];
const isShown = (element: Element) => element.getClientRects().length > 0;
const canTakeFocus = (element: Element) => isShown(element) && !element.matches(':disabled');
const findAlike = (page: Element, text: string | null) =>
  findButtons(page).filter((button) => button.textContent === text);

/** What stands in the place of a button that is gone. Nothing when the whole page has changed. */
function findHeir(page: Element, buttons: readonly HTMLElement[], place: number): HTMLElement | undefined {
  const before = buttons.slice(0, place).reverse().find(canTakeFocus);
  if (!before) return buttons.slice(place).find(canTakeFocus);
  const current = findButtons(page).filter(canTakeFocus);
  return current[current.indexOf(before) + 1] ?? before;
}

/** Gives the focus, once nobody has it, to what is found; "wait" asks again after the next change of the page. */
function createFocusGiver() {
  let find: (() => HTMLElement | 'wait' | undefined) | undefined;
  const giveFocus = () => {
    const found = find?.();
    if (found === 'wait') return;
    observer.disconnect();
    find = undefined;
    if (document.activeElement === document.body) found?.focus({ preventScroll: true });
  };
  const observer = new MutationObserver(giveFocus);
  return (page: Element, findNext: NonNullable<typeof find>) => {
    find = findNext;
    observer.observe(page, { subtree: true, childList: true, attributeFilter: ['disabled'] });
    giveFocus();
  };
}

/**
 * A button that is gone once it was pressed, or disabled while its request runs, takes the focus along: a screen reader
 * then begins anew at the top of the page. Here the same button gets it back as soon as it can, or else its heir; and
 * the way back to a page leads to the button that was pressed there.
 */
export function keepFocus(): void {
  const giveFocus = createFocusGiver();
  /** By the depth of the page in the history. */
  const pressed: { text: string | null; index: number }[] = [];
  let isTapped = false;

  const followClick = ({ target, pointerType }: PointerEvent) => {
    // A finger needs no focus, and the focus opens tooltips.
    isTapped = pointerType === 'touch';
    const button = target instanceof Element ? target.closest<HTMLElement>(BUTTONS) : null;
    const page = button?.closest('main');
    const depth = window.history.state?.idx;
    if (isTapped || !button || !page || depth === undefined) return;
    pressed.length = depth;
    const { textContent: text } = button;
    pressed[depth] = { text, index: findAlike(page, text).indexOf(button) };
  };
  const followFocus = ({ target, relatedTarget }: FocusEvent) => {
    if (isTapped || relatedTarget || !(target instanceof HTMLElement)) return;
    // Popups know themselves where the focus goes. They have a tab index of their own.
    const page = target.closest('main, [tabindex="-1"]');
    const buttons = page?.matches('main') ? findButtons(page) : [];
    const place = buttons.indexOf(target);
    if (!page || place < 0) return;

    setTimeout(() => {
      // Otherwise the person has left it.
      if (canTakeFocus(target)) return;
      giveFocus(page, () => {
        if (canTakeFocus(target)) return target;
        return isShown(target) ? 'wait' : findHeir(page, buttons, place);
      });
    });
  };
  const followReturn = () => {
    const page = document.querySelector('main');
    const last = pressed[window.history.state?.idx];
    if (page && last && !isTapped) giveFocus(page, () => findAlike(page, last.text)[last.index] ?? 'wait');
  };

  // On their way down: a disabled button's events do not come up again.
  document.addEventListener('focusout', followFocus, true);
  document.addEventListener('click', followClick, true);
  window.addEventListener('popstate', followReturn);
}
