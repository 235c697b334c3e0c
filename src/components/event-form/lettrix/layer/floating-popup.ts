import { autoUpdate, type ComputePositionConfig, computePosition } from '@floating-ui/dom';

export interface FloatingOptions extends Partial<ComputePositionConfig> {
  /** By default the page's body. */
  container?: HTMLElement | null;
}

/** An element that stays beside a rectangle of the screen, through scrolling and the coming of the keyboard. */
export class FloatingPopup {
  private stopFollowing: (() => void) | undefined;

  constructor(
    private readonly element: HTMLElement,
    private readonly contextElement: Element,
    private readonly options: FloatingOptions,
  ) {}

  show(getBoundingClientRect: () => DOMRect): void {
    const { element, contextElement } = this;
    const { container, ...placing } = this.options;
    const anchor = { contextElement, getBoundingClientRect };
    if (!element.isConnected) (container ?? document.body).append(element);
    const place = async () => {
      const { x, y } = await computePosition(anchor, element, placing);
      Object.assign(element.style, { left: `${x}px`, top: `${y}px` });
    };
    this.stopFollowing?.();
    this.stopFollowing = autoUpdate(anchor, element, () => void place());
  }

  hide(): void {
    const stop = this.stopFollowing;
    if (!stop) return;
    // First: taking the element away may move the focus, and that hides it once more.
    this.stopFollowing = undefined;
    stop();
    this.element.remove();
  }
}
