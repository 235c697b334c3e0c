import { isInToast } from '@/ui/toasts';

const BUTTONS = 'button:not([tabindex="-1"]), a[href], [role="button"], [role="combobox"]';

const findButtons = (page: Element) => [...page.querySelectorAll<HTMLElement>(BUTTONS)];
const isShown = (element: Element) => element.getClientRects().length > 0;
const canTakeFocus = (element: Element) => isShown(element) && !element.matches(':disabled');

interface Press {
  className: string;
  /** Among all buttons. */
  place: number;
  /** Of all buttons. */
  texts: readonly (string | null)[];
}

/** The pressed button, or what stands there now: the page to which it led may have changed its text, or deleted it. */
function findPressed(page: Element, { className, place, texts }: Press): HTMLElement | undefined {
  const buttons = findButtons(page);
  const inPlace = buttons[place]?.className === className ? buttons[place] : undefined;
  const hasItsText = ({ textContent }: Element) => textContent === texts[place];
  const isNew = (button: Element) => button.className === className && !texts.includes(button.textContent);
  // Others may have the text that it had. An event with another hour may have changed places with its neighbour.
  if (inPlace && buttons.length === texts.length)
    return hasItsText(inPlace) ? inPlace : ([inPlace, ...buttons].find(isNew) ?? inPlace);
  const index = texts.slice(0, place).filter((text) => text === texts[place]).length;
  return buttons.filter(hasItsText)[index] ?? (buttons.length >= texts.length - 1 ? inPlace : undefined);
}

/** What stands in the place of a button that is gone. */
function findHeir(page: Element, buttons: readonly HTMLElement[], place: number, item: Element | null) {
  const before = buttons.slice(0, place).reverse().find(canTakeFocus);
  // An answered invitation is still there, without its answers: the next event is not what was pressed.
  if (before && item?.contains(before)) return before;
  const current = findButtons(page).filter(canTakeFocus);
  return current[before ? current.indexOf(before) + 1 : 0] ?? before;
}

/** Gives the focus, once nobody has it, to what is found; "wait" asks again after the next change. */
function createFocusGiver() {
  let find: (() => HTMLElement | 'wait' | undefined) | undefined;
  const giveFocus = () => {
    const found = find?.();
    // The dialog whose button led here may close after the page has changed.
    if (found === 'wait' || document.activeElement?.closest('[role$="dialog"]')) return;
    observer.disconnect();
    find = undefined;
    if (document.activeElement === document.body) found?.focus({ preventScroll: true });
  };
  const observer = new MutationObserver(giveFocus);
  document.addEventListener('focusout', () => setTimeout(giveFocus));
  return (page: Element, findNext: NonNullable<typeof find>) => {
    find = findNext;
    observer.observe(page, { subtree: true, childList: true, attributeFilter: ['disabled'] });
    giveFocus();
  };
}

/**
 * A button that is gone once it was pressed, or disabled while its request runs, takes the focus along: a screen reader
 * then begins anew at the top of the page. Here the same button gets it back as soon as it can, or else its heir; and
 * the way back to a page, or from a toast that is gone, leads to the button that was pressed there.
 */
export function keepFocus(): void {
  const giveFocus = createFocusGiver();
  /** By the address of the page: in the app, where a step back writes the address, entries have no number. */
  const pressed = new Map<string, Press>();
  /** Where the last press was. */
  let address = '';
  let isTapped = false;

  const followClick = ({ target, pointerType }: PointerEvent) => {
    // A finger needs no focus, and the focus opens tooltips.
    isTapped = pointerType === 'touch';
    const button = target instanceof Element ? target.closest<HTMLElement>(BUTTONS) : null;
    const page = button?.closest('main');
    address = window.location.href;
    if (isTapped || !button || !page) return;
    const buttons = findButtons(page);
    const texts = buttons.map(({ textContent }) => textContent);
    pressed.set(address, { className: button.className, place: buttons.indexOf(button), texts });
  };
  const followFocus = ({ target, relatedTarget }: FocusEvent) => {
    if (isTapped || relatedTarget || !(target instanceof HTMLElement)) return;
    // A toast leaves later than the page to which its button has led.
    if (isInToast(target)) {
      setTimeout(() => !canTakeFocus(target) && followReturn());
      return;
    }
    // Popups know themselves where the focus goes. They have a tab index of their own.
    const page = target.closest('main, [tabindex="-1"]');
    const buttons = page?.matches('main') ? findButtons(page) : [];
    const place = buttons.indexOf(target);
    if (!page || place < 0) return;
    const item = target.closest('li');

    setTimeout(() => {
      // Otherwise the person has left it.
      if (canTakeFocus(target)) return;
      giveFocus(page, () => {
        if (canTakeFocus(target)) return target;
        if (isShown(target)) return 'wait';
        const isSamePage = window.location.href === address || buttons.some(canTakeFocus);
        return isSamePage ? findHeir(page, buttons, place, item) : undefined;
      });
    });
  };
  const followReturn = () => {
    const page = document.querySelector('main');
    const here = window.location.href;
    const last = pressed.get(here);
    if (!page || !last) return;
    const hasGoneOn = () => isTapped || window.location.href !== here;
    giveFocus(page, () => {
      if (hasGoneOn()) return undefined;
      const button = findPressed(page, last);
      return button && !button.matches(':disabled') ? button : 'wait';
    });
  };

  // On their way down: a disabled button's events do not come up again.
  document.addEventListener('focusout', followFocus, true);
  document.addEventListener('click', followClick, true);
  window.addEventListener('popstate', followReturn);
}
