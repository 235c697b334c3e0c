import { type AutoUpdateOptions, autoUpdate, type ReferenceElement } from '@floating-ui/dom';
import { isHtmlElementNode } from '../platform/dom';
import { FrameResizeObserver } from '../tappable/frame-resize-observer';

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
  if (!elementResize || hasNativeObserver) return stop;

  const observer = new FrameResizeObserver(update);
  if (isHtmlElementNode(reference)) observer.observe(reference);
  observer.observe(floating);
  observer.appendToTheDOM();
  return () => {
    observer.disconnect();
    stop();
  };
}
