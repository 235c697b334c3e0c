/*
 * Creates the tooltip's element, hidden, and attaches it to the root. setCoordinates() measures
 * it, finds the wanted point beside the target and lets placeOnPage() settle the final one. The
 * content must be in the element before that call, because its size is read there. Placing,
 * showing, animating and hiding are separate steps, and their order is up to the caller.
 */
import {
  type Layout,
  type Margin,
  type Point,
  placeBeside,
  placeOnPage,
  type Sides,
  type Size,
  toSides,
} from './placement';
import type { RenderProps } from './render-props';

export const DEFAULT_CLASSNAME = 'styled-title';
const DEFAULT_TEST_ID = 'styled-title';

interface CustomPlacement {
  renderProps: RenderProps;
  /**
   * The height of the tooltip's element, not of `rootElement`.
   */
  rootH: number;
  rootW: number;
  screenH: number;
  screenW: number;
  targetBoundingClientRect: DOMRect;
  type: string;
}

export interface RendererOptions {
  marginByElement: Margin;
  /** The least distance from the edges of the viewport. */
  marginMin: Margin;
  animation: string;
  rootElement: Element;
  elementClassList: readonly string[];
  /** Attributes by which tests find the tooltip. */
  qa: Readonly<Record<string, string>>;
  /** For a "data-title-type" that is none of the four sides. */
  calcCustomPositionTypeCoordinates: (placement: CustomPlacement) => Point;
}

/**
 * A document stands for the whole viewport, in the same viewport coordinates that a bounding
 * rectangle uses: 1280 by 720 gives right 1280 and bottom 720.
 */
function getContainerBox(scrollable: Element | Document, { width, height }: Size): Sides {
  return scrollable instanceof Element
    ? scrollable.getBoundingClientRect()
    : { top: 0, right: width, bottom: height, left: 0 };
}

/** Owns the one element that all tooltips are drawn in, and puts it beside their targets. */
export class BaseRenderer {
  readonly element = document.createElement('div');
  private readonly options: RendererOptions;

  constructor(options: Partial<RendererOptions> = {}) {
    // Given options win key by key, so a list of classes or of `qa` attributes replaces the
    // default one and is not added to it.
    this.options = {
      marginByElement: 4,
      marginMin: 8,
      animation: 'styled-title-scaling 0.2s cubic-bezier(0.270, 0.010, 0.000, 1.000)',
      rootElement: document.documentElement,
      elementClassList: [DEFAULT_CLASSNAME],
      qa: { 'data-testid': DEFAULT_TEST_ID },
      calcCustomPositionTypeCoordinates: () => ({ x: 0, y: 0 }),
      ...options,
    };
    // Hidden before it is attached, so it never shows up empty and without a place.
    this.hideVisually();
    this.options.rootElement.append(this.element);
    this.element.classList.add(...this.options.elementClassList);
    for (const [name, value] of Object.entries(this.options.qa)) this.element.setAttribute(name, value);
  }

  /** False when there is no place for it. */
  setCoordinates(renderProps: RenderProps): boolean {
    const { target, scrollable, mousePosition } = renderProps;
    if (!target) return false;
    const layout = this.measure();
    const type = this.getTargetType(target);
    const targetBoundingClientRect = target.getBoundingClientRect();
    // A type that is none of the four sides gets no point from placeBeside() and falls through to
    // the custom calculation, which by default answers with the origin.
    const wanted =
      placeBeside(type, targetBoundingClientRect, layout) ??
      this.options.calcCustomPositionTypeCoordinates({
        renderProps,
        rootH: layout.tooltip.height,
        rootW: layout.tooltip.width,
        screenH: layout.viewport.height,
        screenW: layout.viewport.width,
        targetBoundingClientRect,
        type,
      });
    // Without a `scrollable` there is no box, and placeOnPage() gets undefined for it.
    const container = scrollable ? getContainerBox(scrollable, layout.viewport) : undefined;
    const place = placeOnPage(
      wanted,
      container,
      { x: mousePosition.clientX, y: mousePosition.clientY },
      layout,
    );
    // The former `left` and `top` stay as they were, so the caller must heed the result before
    // showing the tooltip.
    if (!place) return false;
    Object.assign(this.element.style, { left: `${place.x}px`, top: `${place.y}px` });
    return true;
  }

  getTargetType(target: Element): string {
    // An empty attribute also means `bottom`, hence `||` and not `??`.
    return target.getAttribute('data-title-type') || 'bottom';
  }

  animateOnShow({ isQuickSwitch }: RenderProps): void {
    // On a quick switch from one target to another no animation is set, so the tooltip does not
    // scale up again.
    if (!isQuickSwitch) this.element.style.animation = this.options.animation;
  }

  /**
   * Uses `visibility` and not `display`, so the hidden element keeps its box and measure() can
   * still read its size. Clearing the animation lets the next show start it afresh.
   */
  hideVisually(): void {
    Object.assign(this.element.style, { visibility: 'hidden', animation: '' });
  }

  showVisually(): void {
    this.element.style.visibility = 'visible';
  }

  killRoot(): void {
    // Nothing in this class attaches the element again, so this ends the renderer's use.
    this.element.remove();
  }

  private measure(): Layout {
    return {
      // Not its bounding rectangle, which shrinks while the animation runs.
      tooltip: { width: this.element.offsetWidth, height: this.element.offsetHeight },
      viewport: { width: window.innerWidth, height: window.innerHeight },
      scroll: { x: window.scrollX, y: window.scrollY },
      gap: toSides(this.options.marginByElement),
      edge: toSides(this.options.marginMin),
    };
  }
}
