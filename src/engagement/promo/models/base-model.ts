/*
 * Runs the life of one promo on the page: it attaches a wrapper element, lets a renderer fill it,
 * and reports the steps to a counter, the store and three sets of callbacks. A promo starts with
 * show() and leaves through hide(), which close() calls as well, and so do complete() and snooze()
 * if their properties say so. The be-flags tell what has happened to this instance, while the
 * counts come from the store. Store writes are not waited for, so the page changes at once.
 */
import { modelLog } from '../debug-logger';
import { IdIsEmptyError } from '../promo-errors';
import { type CallbackName, type ItemCallbacks, type PromoItem, runItemTest } from '../promo-item';
import { getCurrentTimestamp } from '../promo-time';
import type { BaseModelDeps } from '../registries';
import type { BaseStore } from '../stores/base-store';
import { isElementVisible } from './element-geometry';
import { type BaseModelProps, type GivenProps, getDefaultModelProps } from './model-props';
import { preloadImage } from './preload-image';
import type { ComponentProps } from './renderers';
import { changeLook, createWrapperElement, playAnimation } from './wrapper-element';

/** One promo: it puts its content on the page, and counts what happens to it. */
export abstract class BaseModel implements PromoItem {
  readonly props: BaseModelProps;
  protected readonly element: HTMLElement;
  private readonly store: BaseStore;
  private data: unknown;
  private managerHandlers: ItemCallbacks = {};
  /**
   * The running or finished preload, shared by repeated calls. Undefined means that the next call
   * starts loading.
   */
  private preloading: Promise<void> | undefined;
  /** Kept here, too: a promo whose store cannot be written would be back on the next page. */
  private shownAt = 0;
  /**
   * Says whether the next show() counts as a new one, so it does not simply mean that the promo is
   * on the page.
   */
  private beShowen = false;
  private beHidden = false;
  private beClosed = false;
  private beSnoosed = false;
  private beCompleted = false;

  constructor(
    readonly id: string,
    private readonly deps: BaseModelDeps,
    given: GivenProps<BaseModelProps>,
  ) {
    if (!id) throw new IdIsEmptyError(id);
    // A given value wins over its default, and so does a property that is given explicitly as
    // undefined.
    const props = { ...getDefaultModelProps(id), ...given };
    const adDescription = props.templateData?.adDescription ?? deps.getAdDescription(id);
    // The copy leaves the caller's template data as it was. A description already in there wins
    // over the one looked up by id.
    if (adDescription) props.templateData = { ...props.templateData, adDescription };
    this.props = props;
    this.store = typeof props.store === 'function' ? props.store(id) : props.store;
    this.element = createWrapperElement(props);
    // Passing a getter puts off the reading: the renderer is set up here, and gets the properties
    // when it asks for them.
    props.renderer.injectPropsGetter(() => this.getComponentProps());
  }

  abstract getParent(): HTMLElement | null;

  get<Name extends keyof BaseModelProps>(name: Name): BaseModelProps[Name] {
    return this.props[name];
  }

  getData(): unknown {
    return this.data;
  }

  injectManagerHandlers(handlers: ItemCallbacks): void {
    // This replaces the earlier handlers as a whole; they are not merged.
    this.managerHandlers = handlers;
  }

  getComponentProps(): ComponentProps {
    return {
      ...this.props,
      close: () => this.close(),
      complete: () => this.complete(),
      hide: () => this.hide(),
      snooze: () => this.snooze(),
      thisModel: this,
    };
  }

  readonly getShowCount = () => this.store.getShowCount();
  readonly getCloseCount = () => this.store.getCloseCount();
  /**
   * The later time wins: with 100 in the store and 160 noted by this instance, the result is 160.
   */
  readonly getShowTime = () => Math.max(this.store.getShowTime(), this.shownAt);
  readonly isClosed = () => this.store.isClosed();
  readonly isComplete = () => this.store.isComplete();
  readonly isBeShowen = () => this.beShowen;
  readonly isBeHidden = () => this.beHidden;
  readonly isBeClosed = () => this.beClosed;
  readonly isBeSnoosed = () => this.beSnoosed;
  readonly isBeCompleted = () => this.beCompleted;

  isHiddenWithoutAnyAction(): boolean {
    return this.beHidden && !this.wasActedOn();
  }

  ignoreTimeLimit(): boolean {
    // This outlasts a plain hide(), which leaves beShowen set when the property is on. Closing,
    // completing or a hiding snooze ends it.
    return this.props.ignoreTimeWhenShowed && this.beShowen && !this.wasActedOn();
  }

  isVisible(): boolean {
    const { ref } = this.props.renderer;
    return ref?.id === this.id && isElementVisible(ref);
  }

  isTargetVisible(): boolean {
    return true;
  }

  async fetchStore(): Promise<void> {
    await this.store.fetchStore();
    await this.props.fetchStore?.(this);
  }

  async fetch(): Promise<void> {
    this.data = await this.props.fetch?.(this);
  }

  test(): Promise<void> {
    return runItemTest(this.props.test, this);
  }

  preload(): Promise<void> {
    // A finished preload is kept as well, so later calls do not load again until forgetPreload()
    // is called.
    this.preloading ??= this.loadImages().catch((error: unknown) => {
      // The next decision tries again.
      this.forgetPreload();
      throw error;
    });
    return this.preloading;
  }

  forgetPreload(): void {
    this.preloading = undefined;
  }

  show(): void {
    const parent = this.getParent();
    if (!parent) {
      modelLog.error('show', this.id, 'no parent');
      return;
    }
    parent.append(this.element);
    // A further show() while the flag is set neither counts nor marks the store, though onShow
    // still runs.
    if (!this.beShowen) {
      this.count('show');
      if (this.props.markAsShowed) this.markAsShowed();
    }
    this.runCallbacks('onShow');
    // Set after the callbacks, so an onShow handler can still see the earlier state, but before
    // rendering, which may end in hide() and change the flags again.
    this.beShowen = true;
    this.beSnoosed = false;
    this.beClosed = false;
    this.beCompleted = false;
    // Unmounting first, as is the default, would take the wrapper off the page again right after
    // it was attached.
    this.renderComponentToNode(this.element, undefined, false);
  }

  redraw(): void {
    const parent = this.getParent();
    if (!this.beShowen || !parent) {
      modelLog.info('redraw', this.id, this.beShowen ? 'no parent' : 'not shown');
      return;
    }
    // Appending it to the same parent again would move it behind its siblings, so only a changed
    // parent leads to a move.
    if (this.element.parentElement !== parent) parent.append(this.element);
    this.props.renderer.redraw();
    this.count('redraw');
  }

  hide(): void {
    this.count('hide');
    this.destroy();
    this.beHidden = true;
    // When the flag stays, the next show() continues this one: it is not counted again, and the
    // time limits stay lifted.
    if (!this.props.ignoreTimeWhenShowed) this.beShowen = false;
    this.runCallbacks('onHide');
  }

  complete(): void {
    this.count('complete');
    if (this.props.markAsCompleted) this.remember(this.store.markAsCompleted());
    if (this.props.hideOnCompleted) {
      this.hide();
      // The hide() above may have kept the flag, but after a completion the next show must count
      // as a new one.
      this.beShowen = false;
    }
    // The onDestroy and onHide callbacks of the hide() above run before this flag is set,
    // onComplete after it.
    this.beCompleted = true;
    this.runCallbacks('onComplete');
  }

  close(): void {
    this.count('close');
    this.remember(this.store.markAsClosed());
    this.hide();
    this.beClosed = true;
    this.beShowen = false;
    this.runCallbacks('onClose');
  }

  snooze(): void {
    this.count('snooze');
    if (!this.props.markAsShowed) this.markAsShowed();
    if (this.props.hideOnSnooze) {
      this.hide();
      this.beShowen = false;
      // Only a snooze that hides sets this; without hideOnSnooze the promo stays on the page and
      // is not taken as acted on.
      this.beSnoosed = true;
    }
    this.runCallbacks('onSnooze');
  }

  reset(): Promise<void> {
    this.count('reset');
    // Without this, getShowTime() would go on returning the old time, as it takes the later of the
    // two.
    this.shownAt = 0;
    const resetting = this.store.reset();
    this.runCallbacks('onReset');
    return resetting;
  }

  destroy(): void {
    this.unmountComponentAtNode();
    this.runCallbacks('onDestroy');
  }

  renderComponentToNode(element: HTMLElement, onRendered?: () => void, shouldUnmount = true): void {
    const { renderer, visibleAfterSetTimeout, animation } = this.props;
    const reveal = () => {
      this.showVisually();
      if (animation && renderer.ref) playAnimation(renderer.ref, animation);
    };
    if (shouldUnmount) this.unmountComponentAtNode();
    renderer
      .renderToNode(element, () => {
        this.hideVisually();
        // By default the look changes in a later task, after this callback has finished. That
        // leaves time to place the content while it is hidden.
        if (visibleAfterSetTimeout) setTimeout(reveal);
        else reveal();
        onRendered?.();
      })
      .catch((error: unknown) => {
        // An empty wrapper would keep every other promo away.
        modelLog.error('renderComponentToNode', this.id, error);
        this.hide();
      });
  }

  unmountComponentAtNode(): void {
    try {
      // A renderer that throws is only logged, so hide() can go on to set its flags and run its
      // callbacks.
      this.props.renderer.unmountComponentAtNode(this.element);
    } catch (error) {
      modelLog.error('unmountComponentAtNode', this.id, error);
    }
    // Outside the try, so the wrapper leaves the page even when unmounting its content failed.
    this.element.remove();
  }

  hideVisually(): void {
    changeLook(this.element, this.props.elementCss.show, this.props.elementCss.hide);
    this.props.renderer.hideVisually();
  }

  showVisually(): void {
    changeLook(this.element, this.props.elementCss.hide, this.props.elementCss.show);
    this.props.renderer.showVisually();
  }

  private wasActedOn(): boolean {
    return this.beCompleted || this.beClosed || this.beSnoosed;
  }

  private async loadImages(): Promise<void> {
    const { preloadingImages = [] } = this.props;
    const results = await Promise.all(
      preloadingImages.map((src) => preloadImage({ src, timeout: this.deps.imagePreloadTimeout })),
    );
    // One false is enough to fail the whole preload, and so to make preload() forget it.
    if (results.includes(false)) throw new Error(`An image of "${this.id}" did not load`);
  }

  private count(action: string): void {
    this.deps.counter(['model', action], this.id);
  }

  private markAsShowed(): void {
    this.shownAt = getCurrentTimestamp();
    this.remember(this.store.markAsShowed());
  }

  private remember(change: Promise<void>): void {
    // Nobody waits for these writes, so a failure must be caught here or it would become an
    // unhandled rejection.
    change.catch((error: unknown) => modelLog.error('store', this.id, error));
  }

  private runCallbacks(name: CallbackName): void {
    const sources = {
      props: this.props,
      'deps.callbacks': this.deps.callbacks,
      managerHandlers: this.managerHandlers,
    };
    // The promo's own callback runs first, then the shared one, then the manager's. Each has its
    // own try, so one that throws does not keep the later ones from running.
    for (const [source, callbacks] of Object.entries(sources)) {
      try {
        callbacks[name]?.(this);
      } catch (error) {
        modelLog.error(name, source, this.id, error);
      }
    }
  }
}
