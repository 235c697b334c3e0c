/*
 * Puts the content of a promo into its wrapper element and takes it out again, through a mount
 * function that returns the matching unmount. The getter for the properties must be injected
 * before rendering. Mounting may take time, so an unmount can overtake it, and the count of
 * unmounts reveals that.
 */
import { GetPropsNullableError } from '../promo-errors';
import type { PromoItem } from '../promo-item';

/** What the content of a promo gets: the model's properties, and the ways to end it. */
export interface ComponentProps extends Pick<PromoItem, 'close' | 'complete' | 'hide' | 'snooze'> {
  thisModel: PromoItem;
  templateData?: object;
}

type Unmount = (element: HTMLElement) => void;
export type Mount = (
  id: string,
  element: HTMLElement,
  getProps: () => ComponentProps,
) => Unmount | Promise<Unmount>;

export abstract class BaseRenderer {
  /** The rendered element. */
  ref: HTMLElement | null = null;
  protected getProps: (() => ComponentProps) | undefined;

  injectPropsGetter(getProps: () => ComponentProps): void {
    this.getProps = getProps;
  }

  hideVisually(): void {
    // An element hidden by visibility keeps its box, so it can still be measured and placed.
    if (this.ref) this.ref.style.visibility = 'hidden';
  }

  showVisually(): void {
    if (this.ref) this.ref.style.visibility = '';
  }

  abstract renderToNode(element: HTMLElement, onRendered: () => void): Promise<void>;
  abstract unmountComponentAtNode(element: HTMLElement): void;
  abstract redraw(): void;
}

export class SimpleRenderer extends BaseRenderer {
  private unmount: Unmount | undefined;
  private unmounts = 0;

  constructor(
    private readonly id: string,
    private readonly mount: Mount,
    private readonly findRendered: (wrapper: HTMLElement) => HTMLElement | null = (wrapper) => wrapper,
  ) {
    super();
  }

  async renderToNode(element: HTMLElement, onRendered: () => void): Promise<void> {
    if (!this.getProps) throw new GetPropsNullableError(this.id);
    // If this is 2 and an unmount during the wait makes it 3, the late content is unmounted at
    // once and onRendered is not called.
    const unmountsBefore = this.unmounts;
    const unmount = await this.mount(this.id, element, this.getProps);
    // It was hidden while its code was on the way.
    if (this.unmounts !== unmountsBefore) return unmount(element);
    this.unmount = unmount;
    this.ref = this.findRendered(element);
    // The model's isVisible() compares this id with its own, so without it the promo would pass as
    // not visible.
    if (this.ref) this.ref.id = this.id;
    onRendered();
  }

  unmountComponentAtNode(element: HTMLElement): void {
    const { unmount } = this;
    // Counted even when nothing is mounted yet, as that is just the case that a waiting
    // renderToNode() must notice.
    this.unmounts += 1;
    this.unmount = undefined;
    unmount?.(element);
  }

  redraw(): void {
    // The mounted content looks after itself.
  }
}
