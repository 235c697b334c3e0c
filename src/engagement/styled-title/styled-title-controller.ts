/*
 * Turns mouse events into calls of a renderer. Hovering picks the nearest titled element, moves
 * the titles of its whole chain into "data-title" and starts a timer; when that fires, the text
 * goes to the renderer. Leaving or dragging ends this and gives the titles back, while a scroll
 * only takes the drawing away. Two observers cover what the mouse doesn't tell: changed title
 * attributes and replaced elements. A target must be hidden before it is released, since hiding is
 * what records it as the last target.
 */
import { throttle } from 'es-toolkit';
import type { Point } from './placement';
import type { MousePosition, Renderer, RenderProps } from './render-props';
import {
  getChain,
  getTitleText,
  isTitled,
  moveTitlesAway,
  moveTitlesBack,
  TITLE_ATTRIBUTES,
} from './title-attributes';

const SCROLL_THROTTLE_MS = 10;

interface ControllerOptions {
  renderer: Renderer;
  scrollableQuerySelectors?: readonly string[];
  /** Milliseconds from hovering to showing. */
  delay?: number;
  /** For so many milliseconds after one tooltip, the next comes at once. */
  quickSwitchTimeout?: number;
  /** Turns an entry of `scrollableQuerySelectors` into the selector that is matched. */
  elementSelector?: (selector: string) => string;
  /** Such an element keeps the browser's own tooltip. */
  isSkipped?: (element: Element) => boolean;
}

/**
 * Strict on all sides, so an element without width or height never counts.
 */
function isUnderMouse(element: Element, { clientX, clientY }: MousePosition): boolean {
  const { top, right, bottom, left } = element.getBoundingClientRect();
  return clientX > left && clientX < right && clientY > top && clientY < bottom;
}

/** Follows the mouse, takes titles out of the browser's way, and decides when a tooltip shows. */
export class StyledTitleController {
  private readonly options: Required<ControllerOptions>;
  /**
   * Must be initialised before `props`, which takes it as its first position.
   */
  private mousePosition: MousePosition = { clientX: 0, clientY: 0 };
  private props: RenderProps = {
    hidden: true,
    content: '',
    target: null,
    isQuickSwitch: false,
    scrollable: null,
    mousePosition: this.mousePosition,
  };
  private target: Element | null = null;
  /** Its listeners and those of `scrollable` stay until another target takes over. */
  private lastTarget: Element | null = null;
  /**
   * Only replaced after `releaseLastTarget` has taken the scroll listener off the old one.
   */
  private scrollable: Element | Document = document;
  private isQuickSwitch = false;
  private quickSwitchTimer: ReturnType<typeof setTimeout> | undefined;
  /**
   * Undefined means that no tooltip is pending; `followText` relies on this.
   */
  private showTimer: ReturnType<typeof setTimeout> | undefined;
  private isDrag = false;
  /** Where on the page the button went down, for as long as it is held. */
  private dragStart: Point | undefined;
  private readonly attributeObserver = new MutationObserver((records) =>
    this.handleAttributeChanges(records),
  );
  private readonly childrenObserver = new MutationObserver((records) => this.handleChildrenChanges(records));

  /**
   * The defaults are written into the object passed in, and that same object is kept.
   */
  constructor(options: ControllerOptions) {
    this.options = Object.assign(options, {
      scrollableQuerySelectors: options.scrollableQuerySelectors ?? [],
      delay: options.delay ?? 400,
      quickSwitchTimeout: options.quickSwitchTimeout ?? 20,
      elementSelector: options.elementSelector ?? ((selector: string) => selector),
      isSkipped: options.isSkipped ?? (() => false),
    });
  }

  setup(): void {
    document.addEventListener('mouseover', this.scheduleShow);
    document.addEventListener('mousemove', this.handleMouseMove);
    document.addEventListener('mousedown', this.handleMouseDown);
    document.addEventListener('mouseup', this.handleMouseUp);
  }

  /**
   * The order matters: `hide` starts the quick-switch timer and sets `lastTarget`, so the timer is
   * cleared and the listeners are released only after it.
   */
  kill(): void {
    // The element under the mouse gets its title back.
    this.hide();
    clearTimeout(this.quickSwitchTimer);
    document.removeEventListener('mouseover', this.scheduleShow);
    document.removeEventListener('mousemove', this.handleMouseMove);
    document.removeEventListener('mousedown', this.handleMouseDown);
    document.removeEventListener('mouseup', this.handleMouseUp);
    this.childrenObserver.disconnect();
    this.releaseLastTarget();
    this.options.renderer.kill();
  }

  getProp<Name extends keyof RenderProps>(name: Name): RenderProps[Name] {
    return this.props[name];
  }

  patchProps(changes: Partial<RenderProps>): void {
    this.props = { ...this.props, ...changes };
  }

  /**
   * An arrow function in a field, so that `this` holds and the same reference can be removed in
   * `kill`. It is also called without a real event, for an element found by the children observer.
   */
  readonly scheduleShow = (event: Pick<Event, 'target'>): void => {
    // One that has gone with all that was around it tells of no "mouseleave".
    if (this.target?.isConnected === false) this.hide();
    if (this.isDrag || !(event.target instanceof Element)) return;
    // "data-title" counts as titled too, so moving over the children of the current target finds
    // that target again and changes nothing.
    const target = getChain(event.target).find(isTitled);
    if (!target || target === this.target) return;

    // Going from a titled element into a titled child fires no "mouseleave" on the outer one.
    if (this.target) this.hide();
    this.releaseLastTarget();
    this.target = target;
    // Comes before the check for skipped elements, so their removal is noticed as well.
    if (target.parentElement) this.childrenObserver.observe(target.parentElement, { childList: true });
    if (target.getAttribute('type') === 'file' || this.options.isSkipped(target)) return;

    // The titles move before the observer starts, so this first move is not reported as a change.
    moveTitlesAway(target);
    this.attributeObserver.observe(target, { attributeFilter: TITLE_ATTRIBUTES });
    this.scrollable = this.findScrollable(target);
    target.addEventListener('mouseleave', this.hide);
    this.scrollable.addEventListener('scroll', this.handleScroll);
    this.patchProps({ isQuickSwitch: this.isQuickSwitch });
    // An empty title starts no timer, but the target is still observed, and text that arrives
    // later is shown.
    if (getTitleText(target))
      this.showTimer = setTimeout(() => this.show(), this.isQuickSwitch ? 0 : this.options.delay);
  };

  show(): void {
    this.cancelShow();
    const { target } = this;
    const content = target && getTitleText(target);
    if (!content) return;
    this.patchContent(content);
    this.patchProps({ target });
    this.options.renderer.show(this.props);
  }

  /** The target stays, with its title out of the way. */
  hideVisually(): void {
    // The renderer is called while the props still hold the old content and target.
    this.options.renderer.hide(this.props);
    this.patchProps({ content: '', target: null, hidden: true });
  }

  /**
   * Also runs without a target. The observer stops before the titles move back, or that move would
   * be taken for a change and undone.
   */
  readonly hide = (): void => {
    this.cancelShow();
    this.hideVisually();
    this.attributeObserver.disconnect();
    if (this.target) {
      moveTitlesBack(this.target);
      this.lastTarget = this.target;
      this.target = null;
    }
    // The next tooltip skips its delay if it is scheduled within the timeout, 20 ms by default.
    // Each call starts that span again.
    this.isQuickSwitch = true;
    clearTimeout(this.quickSwitchTimer);
    this.quickSwitchTimer = setTimeout(() => {
      this.isQuickSwitch = false;
    }, this.options.quickSwitchTimeout);
  };

  private readonly handleScroll = throttle(() => this.hideVisually(), SCROLL_THROTTLE_MS);

  private readonly handleMouseDown = ({ pageX, pageY }: MouseEvent): void => {
    this.isDrag = false;
    this.dragStart = { x: pageX, y: pageY };
  };

  private readonly handleMouseUp = (): void => {
    this.isDrag = false;
    this.dragStart = undefined;
  };

  /**
   * A drag begins once the mouse has moved half the target's width or height from where the button
   * went down: for a target of 100 by 20, at 50 sideways or 10 up or down. After that no tooltip
   * is scheduled until the button goes up or down again.
   */
  private readonly handleMouseMove = ({ clientX, clientY, pageX, pageY }: MouseEvent): void => {
    this.mousePosition = { clientX, clientY };
    if (!this.dragStart || !this.target) return;
    const { width, height } = this.target.getBoundingClientRect();
    if (Math.abs(pageX - this.dragStart.x) < width / 2 && Math.abs(pageY - this.dragStart.y) < height / 2)
      return;
    this.isDrag = true;
    this.hide();
  };

  private handleAttributeChanges(records: MutationRecord[]): void {
    for (const { target, attributeName } of records) {
      if (!(target instanceof Element)) return;
      // Moving the title writes "data-title", which comes as a new batch and reaches `followText`.
      // The removal of "title" is reported too, but then there is nothing left to move, so the
      // cycle ends.
      if (attributeName === 'title') {
        // Which changes "data-title", and so leads here again.
        moveTitlesAway(target);
        return;
      }
      this.followText(target.getAttribute('data-title'));
    }
  }

  private followText(text: string | null): void {
    const shown = this.getProp('content');
    if (!text) {
      this.hideVisually();
    } else if (!shown && this.showTimer === undefined) {
      this.show();
    } else if (text !== shown) {
      this.patchContent(text);
      this.options.renderer.update(this.props);
    }
  }

  /** An element that is drawn anew under a resting mouse gets neither "mouseleave" nor "mouseover". */
  private handleChildrenChanges(records: MutationRecord[]): void {
    for (const { removedNodes, addedNodes } of records) {
      // A replacement removes and adds in one record. Hiding first clears the old target and opens
      // the quick switch, so the new element shows without the delay.
      if (this.target && Array.from(removedNodes).includes(this.target)) this.hide();
      const target = Array.from(addedNodes).find(
        (node) => node instanceof Element && isTitled(node) && isUnderMouse(node, this.mousePosition),
      );
      if (target) this.scheduleShow({ target });
    }
  }

  /**
   * Takes the mouse position of this moment; later moves replace `mousePosition` and leave the
   * props as they are.
   */
  private patchContent(content: string): void {
    this.patchProps({
      content,
      hidden: false,
      scrollable: this.scrollable,
      mousePosition: this.mousePosition,
    });
  }

  /**
   * The nearest match, starting with the target itself. Scroll events of an element don't bubble,
   * so the listener has to sit on the very element that scrolls.
   */
  private findScrollable(target: Element): Element | Document {
    const { scrollableQuerySelectors, elementSelector } = this.options;
    const selectors = scrollableQuerySelectors.map((selector) => elementSelector(selector));
    return (
      getChain(target).find((element) => selectors.some((selector) => element.matches(selector))) ?? document
    );
  }

  private cancelShow(): void {
    clearTimeout(this.showTimer);
    this.showTimer = undefined;
  }

  private releaseLastTarget(): void {
    this.lastTarget?.removeEventListener('mouseleave', this.hide);
    this.lastTarget = null;
    this.scrollable.removeEventListener('scroll', this.handleScroll);
    // A throttled call may still be waiting, and would hide the next target's tooltip.
    this.handleScroll.cancel();
  }
}
