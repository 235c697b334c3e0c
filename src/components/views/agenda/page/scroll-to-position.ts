import { getScrollElement, setProgrammaticScroll } from '@/client/screen';
import { noop } from '@/foundation/functions';

const GIVE_UP_ATTEMPT = 10;

let placedTop: number | undefined;

/** Whether the list stands where it was put last. Its scroll event comes a frame later, and more events may come first. */
export function isWherePlaced(): boolean {
  return getScrollElement()?.scrollTop === placedTop;
}

/** Whether the list stands there, or at its end if that comes first. */
export function isScrolledTo(position: number): boolean {
  const element = getScrollElement();
  if (!element) return false;
  const end = element.scrollHeight - element.clientHeight;
  return Math.abs(element.scrollTop - Math.min(position, end)) < 1;
}

/** The list may still be growing, so it tries again in the next frames. Gives a way to stop that. */
export function scrollToPosition(position: number, attempt = 1): () => void {
  const element = getScrollElement();
  const isThere = () => element && Math.abs(element.scrollTop - position) < 1;
  if (element && !isThere()) {
    const before = element.scrollTop;
    element.scrollTo({ top: position });
    placedTop = element.scrollTop;
    // A list that could not move sends no scroll event, and the mark would swallow the user's next one.
    if (placedTop !== before) setProgrammaticScroll(true);
  }
  if (isThere() || attempt + 1 >= GIVE_UP_ATTEMPT) return noop;

  let stop = () => cancelAnimationFrame(frame);
  const frame = requestAnimationFrame(() => {
    stop = scrollToPosition(position, attempt + 1);
  });
  return () => stop();
}
