/*
 * Runs the library's automatic updating and, when changes of size are to be followed, adds an
 * observer beside it. Where ResizeObserver exists, that one watches the boxes around the floating
 * element; elsewhere a frame-based one watches the reference and the floating element themselves.
 */
import {
  type AutoUpdateOptions,
  autoUpdate,
  getOverflowAncestors,
  type ReferenceElement,
} from '@floating-ui/dom';
import { isHtmlElementNode } from '../platform/dom';
import { FrameResizeObserver } from '../tappable/frame-resize-observer';

/**
 * A caller's options replace these as a whole; what they leave out falls to the library's
 * defaults, except `elementResize`, which then counts as false.
 */
const DEFAULT_OPTIONS: AutoUpdateOptions = {
  ancestorScroll: true,
  ancestorResize: true,
  elementResize: false,
  animationFrame: false,
};

/** Moves a floating element along with its reference; gives the function that ends it. */
export function keepFloatingUpdated(
  reference: ReferenceElement,
  floating: HTMLElement,
  update: () => void,
  options: AutoUpdateOptions = DEFAULT_OPTIONS,
): () => void {
  const { elementResize = false } = options;
  const hasNativeObserver = typeof ResizeObserver === 'function';
  const stop = autoUpdate(reference, floating, update, {
    ...options,
    elementResize: elementResize && hasNativeObserver,
  });
  if (!elementResize) return stop;

  const observer = hasNativeObserver
    ? observeRoom(floating, update)
    : observeThroughFrames(reference, floating, update);
  return () => {
    observer.disconnect();
    stop();
  };
}

/** The boxes around it may follow a keyboard a frame later than the window does. */
function observeRoom(floating: HTMLElement, update: () => void): ResizeObserver {
  const observer = new ResizeObserver(() => update());
  // The list can also hold the window, which a ResizeObserver cannot observe.
  for (const box of getOverflowAncestors(floating, [], false))
    if (isHtmlElementNode(box)) observer.observe(box);
  return observer;
}

function observeThroughFrames(
  reference: ReferenceElement,
  floating: HTMLElement,
  update: () => void,
): FrameResizeObserver {
  const observer = new FrameResizeObserver(update);
  // A reference may be virtual, a mere source of a rectangle with no node to observe.
  if (isHtmlElementNode(reference)) observer.observe(reference);
  observer.observe(floating);
  observer.appendToTheDOM();
  return observer;
}
