/*
 * Keeps a promo beside a target element while the page is resized, scrolled or clicked. Rendering
 * places the content first and starts listening in a later task; a redraw places it and listens
 * anew, and destroy() stops listening. Target, parent and container are looked up afresh at each
 * use, so the page may replace them in between. When the position is updated and the target is
 * missing or out of sight, the promo is hidden.
 */
import { throttle } from 'es-toolkit';
import { tooltipLog } from '../debug-logger';
import type { BaseModelDeps } from '../registries';
import { BaseModel } from './base-model';
import { type Alignment, alignElement, isElementVisible } from './element-geometry';
import type { BaseModelProps, GivenProps } from './model-props';

export interface TooltipModelProps extends BaseModelProps {
  align: Alignment | ((item: TooltipModel) => Alignment | undefined);
  redrawOnResize: boolean;
  hideOnResize: boolean;
  hideOnOutsideClick: boolean;
  skipUpdatePosition: boolean;
  makeTransparentOnTargetOutOfScrollTarget: boolean;
  getTarget: (item: TooltipModel) => Element | null;
  getParent: () => HTMLElement | null;
  getScrollableContainer: (item: TooltipModel) => Element | null;
  isTargetVisible: (target: Element | null, container: Element | null) => boolean;
  onOutsideClick: (item: TooltipModel) => void;
  onTargetChange: (previous: Element | undefined) => void;
  onScrollScrollableContainer: () => void;
}

/**
 * The middle of the promo's top edge lies on the middle of the target's bottom edge. With a target
 * 100 pixels wide at left 200 and a promo 60 wide, the promo's left edge comes to 250 - 30 = 220.
 */
const UNDER_THE_TARGET: Alignment = { points: ['tc', 'bc'] };
const POSITION_THROTTLE_MS = 100;
/**
 * About 16.7 ms, so the scroll handler runs some 60 times a second at most.
 */
const SCROLL_THROTTLE_MS = 1000 / 60;
const RESIZE_QUIET_MS = 1500;

/** A promo that stands beside an element of the page and follows it. */
export class TooltipModel extends BaseModel {
  /**
   * With declare this only narrows the type. A real field could be initialised after the base
   * constructor and wipe out the properties set there.
   */
  declare readonly props: BaseModelProps & Partial<TooltipModelProps>;
  readonly updatePositionThrottled = throttle(
    (byTransform?: boolean) => this.updatePosition(byTransform),
    POSITION_THROTTLE_MS,
  );
  private lastTarget: Element | undefined;
  private resizeTimer: ReturnType<typeof setTimeout> | undefined;
  /**
   * True from the first resize event that hid the promo until its listeners are next removed or
   * renewed.
   */
  private isResizing = false;
  private stopListening: (() => void) | undefined;

  /** It takes more properties than the base does. */
  constructor(id: string, deps: BaseModelDeps, given: GivenProps<TooltipModelProps>) {
    super(id, deps, given);
  }

  get target(): Element | null {
    return this.find('getTarget', () => this.props.getTarget?.(this));
  }

  get parent(): HTMLElement | null {
    const { getParent = () => document.body } = this.props;
    return this.find('getParent', getParent);
  }

  get scrollableContainer(): Element | null {
    return this.find('getScrollableContainer', () => this.props.getScrollableContainer?.(this));
  }

  getParent(): HTMLElement | null {
    return this.parent;
  }

  override isTargetVisible(): boolean {
    const { target, scrollableContainer: container } = this;
    // A check given by the caller replaces all those below, and gets null for a target or
    // container that was not found.
    if (this.props.isTargetVisible) return this.props.isTargetVisible(target, container);
    if (!isElementVisible(target)) return false;
    if (!container) return true;
    // The upper edges decide: in a container whose top is at 100, a target at 90 counts as
    // scrolled away, one at 100 does not.
    return (
      isElementVisible(container) &&
      target.getBoundingClientRect().top >= container.getBoundingClientRect().top
    );
  }

  updatePosition(byTransform = false): void {
    const { align, renderer, skipUpdatePosition, onTargetChange } = this.props;
    // A throttled call may come after the promo has gone. And out of sight, on a form, it waits for its target's page.
    if (skipUpdatePosition || !renderer.ref?.isConnected || renderer.ref.closest('[hidden]')) return;
    const { target } = this;
    try {
      if (!target || !this.isTargetVisible()) {
        this.hide();
        return;
      }
      // A function may return undefined, which leads to the default place under the target.
      const alignment = typeof align === 'function' ? align(this) : align;
      alignElement(renderer.ref, target, alignment ?? UNDER_THE_TARGET, byTransform);
      // Called after the move and with the earlier target, which is undefined the first time.
      if (target !== this.lastTarget) onTargetChange?.(this.lastTarget);
      this.lastTarget = target;
    } catch (error) {
      tooltipLog.error('updatePosition', this.id, error);
      this.hide();
    }
  }

  override redraw(): void {
    // Read before the listeners are renewed below, because that sets it to false.
    const { isResizing } = this;
    super.redraw();
    this.updatePosition();
    // If updatePosition() has just hidden the promo, its wrapper is off the page, and this call
    // only removes listeners.
    this.addEventListeners();
    // Any redraw ends the resizing and its timer, and nothing else would bring the promo back.
    if (isResizing) this.showVisually();
  }

  override renderComponentToNode(element: HTMLElement, onRendered?: () => void, shouldUnmount = true): void {
    const follow = () => {
      // By default the content is still hidden here, as the base reveals it in a later task, so it
      // is not seen jumping to its place.
      this.updatePosition();
      onRendered?.();
      // The click that brought the promo about must not count as one outside it.
      setTimeout(() => this.addEventListeners());
    };
    super.renderComponentToNode(element, follow, shouldUnmount);
  }

  override destroy(): void {
    // Every hide() comes through here, so a promo that has gone no longer reacts to the page.
    this.removeEventListeners();
    super.destroy();
  }

  private find<Found>(name: string, getter: () => Found | null | undefined): Found | null {
    // The getters come from the caller and may throw; that is logged and then treated like finding
    // nothing.
    try {
      return getter() ?? null;
    } catch (error) {
      tooltipLog.error(name, this.id, error);
      return null;
    }
  }

  private addEventListeners(): void {
    // Adding anew without this would lose the previous stopListening, and with it the only way to
    // remove the old scroll listener.
    this.removeEventListeners();
    // The call delayed after rendering may come when the promo has already gone, and would leave
    // listeners on the window.
    if (!this.element.isConnected) return;
    const container = this.scrollableContainer;
    const onScroll = throttle(() => this.handleScroll(), SCROLL_THROTTLE_MS);
    window.addEventListener('resize', this.handleResize);
    container?.addEventListener('scroll', onScroll, { passive: true });
    if (this.props.hideOnOutsideClick) window.addEventListener('click', this.handleClick);
    // Keeps the very container and throttled function that were used for adding. A fresh lookup
    // might find another container and leave the listener on the old one.
    this.stopListening = () => {
      window.removeEventListener('resize', this.handleResize);
      window.removeEventListener('click', this.handleClick);
      container?.removeEventListener('scroll', onScroll);
      // A throttled call that is still waiting would otherwise run after the listeners are gone.
      onScroll.cancel();
    };
  }

  private removeEventListeners(): void {
    this.stopListening?.();
    clearTimeout(this.resizeTimer);
    this.isResizing = false;
  }

  /**
   * An arrow property is one bound function for the life of the model, so the one that was added
   * can also be removed.
   */
  private readonly handleResize = (): void => {
    clearTimeout(this.resizeTimer);
    // Started before the choice below, so that a hide() there also clears it through destroy().
    this.resizeTimer = setTimeout(() => this.endResize(), RESIZE_QUIET_MS);
    if (this.props.hideOnResize) {
      this.hide();
    } else if (!this.props.redrawOnResize) {
      // With neither property set, the promo follows its target during the resize, moved by a
      // transform.
      this.updatePositionThrottled(true);
    } else if (!this.isResizing) {
      // Later events of the same resize only restart the timer, as the promo is hidden already.
      this.isResizing = true;
      this.hideVisually();
    }
  };

  private endResize(): void {
    if (this.props.redrawOnResize) this.redraw();
  }

  private handleScroll(): void {
    const { onScrollScrollableContainer, makeTransparentOnTargetOutOfScrollTarget } = this.props;
    // With neither property set, a scroll of the container ends the promo instead of moving it.
    if (!onScrollScrollableContainer && !makeTransparentOnTargetOutOfScrollTarget) {
      tooltipLog.info('onScrollScrollableContainer', 'hide');
      this.hide();
      return;
    }
    try {
      onScrollScrollableContainer?.();
      if (makeTransparentOnTargetOutOfScrollTarget) this.followScrolledTarget();
    } catch (error) {
      tooltipLog.error('onScrollScrollableContainer', this.id, error);
    }
  }

  private followScrolledTarget(): void {
    const box = this.target?.getBoundingClientRect();
    const frame = this.scrollableContainer?.getBoundingClientRect();
    // The target must lie wholly within the container's height: in a frame from 100 to 300, a box
    // from 280 to 310 makes the promo invisible. As it is not removed, its listeners stay, and
    // scrolling back shows it again.
    if (box && frame && box.top >= frame.top && box.bottom <= frame.bottom) {
      this.updatePosition(true);
      this.showVisually();
    } else {
      this.hideVisually();
    }
  }

  private readonly handleClick = (event: MouseEvent): void => {
    // By its path: the click may have redrawn the content, and its target be gone from there by now.
    if (!this.isVisible() || event.composedPath().includes(this.element)) return;
    // Hidden first, so the callback finds the promo gone, and the click listener with it.
    this.hide();
    this.props.onOutsideClick?.(this);
  };
}
