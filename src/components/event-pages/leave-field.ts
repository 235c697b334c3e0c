import { flushSync } from 'react-dom';

/** The form hands on the last typed letters when its field is left, and they may be all that it holds. */
export function leaveField(): void {
  const field = document.activeElement;
  if (field instanceof HTMLElement) flushSync(() => field.blur());
}
