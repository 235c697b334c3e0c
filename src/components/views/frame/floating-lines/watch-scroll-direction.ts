import { debounce } from 'es-toolkit';
import { listen } from '@/foundation/functions';
import { getScrollElement, isProgrammaticScroll, setProgrammaticScroll } from '@/ui/screen';

/** A view dispatches it on the window once its scroll container exists. */
export const SCROLLER_RENDERED_EVENT = 'scroller-element-is-render';

const SETTLE_MS = 100;
const MIN_MOVE_PX = 3;

/** The page's own. Whoever hears of one first takes its mark away, and others watch, too. */
const ownScrolls = new WeakSet<Event>();

/** Tells which way the user has scrolled a view, which may not be there yet. Returns the way to stop. */
export function watchScrollDirection(
  selector: string | undefined,
  onScrolled: (isDown: boolean) => void,
): () => void {
  const known = getScrollElement(selector);
  if (known) return bind(known, onScrolled);

  let stop = listen(window, SCROLLER_RENDERED_EVENT, () => {
    const scroller = getScrollElement(selector);
    if (!scroller) return;
    stop();
    stop = bind(scroller, onScrolled);
  });
  return () => stop();
}

function bind(scroller: Element, onScrolled: (isDown: boolean) => void): () => void {
  let lastTop = scroller.scrollTop;
  let lastHeight = scroller.scrollHeight;

  /** Gives how far the user has scrolled. */
  function moveOn(): number {
    const { scrollTop, scrollHeight, clientHeight } = scroller;
    // Content that grew above the visible part moves the position, but nobody has scrolled.
    const delta = scrollTop - lastTop - (scrollHeight - lastHeight);
    lastHeight = scrollHeight;
    lastTop = Math.min(scrollTop, lastHeight - clientHeight);
    return delta;
  }

  const judge = debounce(() => {
    const delta = moveOn();
    if (Math.abs(delta) >= MIN_MOVE_PX) onScrolled(delta > 0);
  }, SETTLE_MS);

  const stopListening = listen(
    scroller,
    'scroll',
    (event) => {
      if (isProgrammaticScroll()) ownScrolls.add(event);
      setProgrammaticScroll(false);
      // At once: a finger may follow before the page's own scroll has settled.
      if (ownScrolls.has(event)) moveOn();
      judge();
    },
    { passive: true },
  );
  return () => {
    stopListening();
    judge.cancel();
  };
}
