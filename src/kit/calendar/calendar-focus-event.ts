/** A day cell sends it when it takes the focus, so that what scrolls around it can follow. */
const CALENDAR_FOCUS_EVENT = 'kesto-calendar-focus';

export function dispatchCalendarFocus(element: Element): void {
  element.dispatchEvent(new CustomEvent(CALENDAR_FOCUS_EVENT, { bubbles: true }));
}
