import { noop } from '@/foundation/functions';
import { getScrollElement, setProgrammaticScroll } from '@/ui/screen';

const GIVE_UP_ATTEMPT = 10;

/** Where the list was put last, until the user scrolls. */
let placedTop = Number.NaN;

/**
 * Whether a scroll event tells of the user's own scrolling. Those of the list's way to its place come a frame later, and
 * more events may have come by then. The browser moves a list, too, that no longer reaches as far down.
 */
export function takeUserScroll(): boolean {
  const { scrollTop = 0, scrollHeight = 0, clientHeight = 0 } = getScrollElement() ?? {};
  if (Math.abs(scrollTop - Math.min(placedTop, scrollHeight - clientHeight)) <= 1) return false;
  placedTop = Number.NaN;
  return true;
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
