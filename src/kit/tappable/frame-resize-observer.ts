/**
 * Tells of changes in size where the web view has no observer of its own: an invisible frame stretched over a
 * positioned element resizes with it. An element that cannot hold such a frame is watched for changes of content.
 */
export class FrameResizeObserver {
  private records: [element: Element, frame: HTMLIFrameElement][] = [];
  private mutationObserverFallback: MutationObserver | undefined;

  constructor(private readonly updateFunction: () => void) {}

  observe(element: Element): void {
    const view = element.ownerDocument.defaultView ?? window;
    if (view.getComputedStyle(element).position === 'static') this.observeUsingMutationObserver(element);
    else this.observeUsingIframe(element);
  }

  observeUsingIframe(element: Element): void {
    const frame = element.ownerDocument.createElement('iframe');
    frame.setAttribute('aria-hidden', 'true');
    frame.tabIndex = -1;
    Object.assign(frame.style, {
      position: 'absolute',
      left: '0',
      top: '0',
      zIndex: '-1',
      width: '100%',
      height: '100%',
      pointerEvents: 'none',
      opacity: '0',
      border: '0',
    });
    this.records.push([element, frame]);
  }

  observeUsingMutationObserver(element: Element): void {
    this.mutationObserverFallback ??= new MutationObserver(this.updateFunction);
    this.mutationObserverFallback.observe(element, { childList: true, subtree: true });
  }

  /** Frames have a window to listen to only once they stand in the page. */
  appendToTheDOM(): void {
    for (const [element, frame] of this.records) {
      element.append(frame);
      frame.contentWindow?.addEventListener('resize', this.updateFunction);
    }
  }

  disconnect(): void {
    for (const [, frame] of this.records) {
      frame.contentWindow?.removeEventListener('resize', this.updateFunction);
      frame.remove();
    }
    this.records = [];
    this.mutationObserverFallback?.disconnect();
    this.mutationObserverFallback = undefined;
  }
}
