import { getStyle } from './letter-page';

interface Restyling {
  element: HTMLElement;
  name: string;
  value: string;
  before: string;
  priority: string;
}

const restylings: Restyling[] = [];

/** Changes the letter for the layout that is under way. Important, since the letter's own styles may be so too. */
export function restyle(element: HTMLElement, styles: Readonly<Record<string, string>>): void {
  const style = getStyle(element);
  for (const [name, wanted] of Object.entries(styles)) {
    const [before, priority] = [style.getPropertyValue(name), style.getPropertyPriority(name)];
    style.setProperty(name, wanted, 'important');
    restylings.push({ element, name, value: style.getPropertyValue(name), before, priority });
  }
}

/** Measures all of them before the first one changes: the page would be laid out anew for each. */
export function restyleEach(
  elements: readonly HTMLElement[],
  chooseStyles: (element: HTMLElement) => Readonly<Record<string, string>> | undefined,
): void {
  const chosen = elements.map((element) => ({ element, styles: chooseStyles(element) }));
  for (const { element, styles } of chosen) if (styles) restyle(element, styles);
}

/** For undoing only what comes after. */
export const markRestyling = () => restylings.length;

/** Gives the letter its own styles back, so that every layout begins with what was written. */
export function undoRestyling(mark = 0, isMeant: (element: HTMLElement) => boolean = () => true): void {
  const kept: Restyling[] = [];
  for (const restyling of restylings.splice(mark).reverse()) {
    const { element, name, value, before, priority } = restyling;
    const style = getStyle(element);
    if (!isMeant(element)) kept.push(restyling);
    // What has been changed since is no longer ours.
    else if (style.getPropertyValue(name) === value) style.setProperty(name, before, priority);
  }
  restylings.push(...kept.reverse());
}
