import type { Point } from '../support/gestures';

/** Something that a finger can reach right now. */
export interface Target extends Point {
  name: string;
  /** A picker is a field that the browser fills through a window of its own. */
  kind: 'control' | 'text' | 'picker';
  isNative: boolean;
}

export interface Sight {
  /** The name of the topmost web view. */
  view: string;
  /** The page's route, or what covers it. */
  screen: string;
  dialogs: string[];
  state: 'drawn' | 'loading' | 'blank' | 'apology';
  targets: Target[];
}

/**
 * What a person sees after the next frame. One call for everything keeps a step cheap; it is sent to the phone as
 * text, so it may use nothing from outside itself.
 */
export async function lookAtPhone(): Promise<Sight> {
  await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));

  const controls = `button, a[href], label, input, textarea, select, li, [contenteditable=true], [data-role],
    [tabindex='0'], [role=button], [role=option], [role^=menuitem], [role=tab], [role=gridcell]`;
  const pickers = 'select, input[type=date], input[type=time]';
  const texts = 'textarea, [contenteditable=true], input:not([type=checkbox], [type=radio], [type=file])';

  const getName = (element: Element) => {
    const title = element.ownerDocument.getElementById(element.getAttribute('aria-labelledby') ?? '');
    const name = element.getAttribute('aria-label') || (title ?? element).textContent;
    return (name || element.getAttribute('placeholder') || element.tagName).trim().slice(0, 40);
  };
  const isShown = (element: Element) => element.checkVisibility({ visibilityProperty: true });

  function findTargets(root: Element, frame?: Element): Target[] {
    const { left = 0, top = 0 } = frame?.getBoundingClientRect() ?? {};
    return [...root.querySelectorAll(controls)].flatMap((element) => {
      const box = element.getBoundingClientRect();
      const [x, y] = [box.left + box.width / 2, box.top + box.height / 2];
      if (!box.width || !element.contains(root.ownerDocument.elementFromPoint(x, y))) return [];
      if (frame && document.elementFromPoint(left + x, top + y) !== frame) return [];
      const kind = element.matches(pickers) ? 'picker' : element.matches(texts) ? 'text' : 'control';
      return [{ x: left + x, y: top + y, name: getName(element), kind, isNative: !frame }];
    });
  }

  const findDialogs = (root: Element) =>
    [...root.querySelectorAll('[role=dialog], [role=alertdialog], [role=menu], .side-menu')]
      .filter(isShown)
      .map(getName);

  function judge(page: Document): Sight['state'] {
    if (page.body.textContent?.includes('Уже чиним')) return 'apology';
    const main = page.querySelector('main');
    if (
      (main && isShown(main) && (main.textContent?.trim() || main.querySelector('input'))) ||
      findDialogs(page.body).length > 0
    )
      return 'drawn';
    // The sign that a page is on its way may not stay any longer than an empty page.
    if (main?.querySelector(':scope > [role=progressbar]:only-child')) return 'blank';
    const signs = page.querySelectorAll('[aria-busy=true], [role=status], [role=progressbar]');
    return [...signs].some((sign) => isShown(sign) && sign.clientHeight > 1) ? 'loading' : 'blank';
  }

  const glass = document.querySelector('.glass') ?? document.body;
  const frame = glass.querySelector<HTMLIFrameElement>('.screen:not([inert]) > .web-view > iframe');
  const native: Sight = {
    view: frame?.name ?? 'calendar',
    screen: 'the native app',
    dialogs: findDialogs(glass),
    state: 'drawn',
    targets: findTargets(glass),
  };
  if (!frame?.matches('[name=calendar], [name^=popup]')) return native;

  const cover = frame.parentElement?.querySelector('.cover');
  if (cover?.matches('[role=alert]')) return { ...native, screen: 'the native error screen' };
  const page = frame.contentDocument;
  if (!page) return { ...native, screen: "somebody else's page" };
  if (!page.body) return { ...native, screen: 'the spinner', state: 'loading' };
  const state = judge(page);
  if (cover && state !== 'apology') return { ...native, screen: 'the spinner', state: 'loading' };

  const { hash, pathname } = page.location;
  return {
    ...native,
    screen: /\/(calendar\/)?[a-z]*/i.exec(hash || pathname)?.[0] ?? hash,
    dialogs: [...native.dialogs, ...findDialogs(page.body)],
    state,
    targets: [...native.targets, ...findTargets(page.body, frame)],
  };
}

/** Sets a select, a date or a time as its picker would; `share` (0 to 1) says to what. Sent as text, too. */
export function pickValue({ view, x, y, share }: Point & { view: string; share: number }): void {
  const frame = document.querySelector<HTMLIFrameElement>(`iframe[name="${view}"]`);
  const { left = 0, top = 0 } = frame?.getBoundingClientRect() ?? {};
  const field = frame?.contentDocument?.elementFromPoint(x - left, y - top);
  if (!field?.matches('select:enabled, input:enabled')) return;

  const moment = new Date(Date.now() + (share - 0.3) * 40 * 86_400_000).toISOString();
  const options = [...field.querySelectorAll<HTMLOptionElement>('option:enabled')];
  const typed = field.matches('[type=date]') ? moment.slice(0, 10) : moment.slice(11, 16);
  // Pickers have a button that empties the field.
  const value = options[Math.floor(share * options.length)]?.value ?? (share < 0.1 ? '' : typed);
  // Past React's own setter, which would take the change for its own.
  Reflect.set(Object.getPrototypeOf(field), 'value', value, field);
  for (const type of ['input', 'change']) field.dispatchEvent(new Event(type, { bubbles: true }));
}
