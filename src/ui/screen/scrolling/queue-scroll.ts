/*
 * Runs scrolls one after another, each waiting until the one before has come to rest. Rest is
 * found by polling the position after a pause without scroll events.
 */
import { noop } from '@/foundation/functions';

const REST_MS = 40;

export type QueuedScroll =
  | { element: Element; method: 'scrollTo'; options?: ScrollToOptions }
  | { element: Element; method: 'scrollIntoView'; options?: ScrollIntoViewOptions; scrollingParent: Element };

function scrollUntilRest(scroll: QueuedScroll): Promise<void> {
  const watched = scroll.method === 'scrollTo' ? scroll.element : scroll.scrollingParent;
  const readPosition = () => `${watched.scrollLeft}:${watched.scrollTop}`;

  return new Promise((resolve) => {
    // Read before the scroll starts, so that the first check notices even a jump that fired no
    // event.
    let position = readPosition();
    let timer: number | undefined;

    function waitForRest(): void {
      window.clearTimeout(timer);
      timer = window.setTimeout(check, REST_MS);
    }

    function check(): void {
      const before = position;
      position = readPosition();
      if (position !== before) {
        waitForRest();
        return;
      }
      watched.removeEventListener('scroll', waitForRest);
      resolve();
    }

    // If this throws, no listener or timer is left behind, and the promise rejects.
    if (scroll.method === 'scrollTo') scroll.element.scrollTo(scroll.options);
    else scroll.element.scrollIntoView(scroll.options);
    watched.addEventListener('scroll', waitForRest);
    waitForRest();
  });
}

let lastScroll = Promise.resolve();

/** A smooth scroll that starts during another cuts it short, so they take turns. Never rejects. */
export function queueScroll(scroll: QueuedScroll): Promise<void> {
  // Without the catch, one failed scroll would make the chain skip all later ones.
  lastScroll = lastScroll.then(() => scrollUntilRest(scroll)).catch(noop);
  return lastScroll;
}
