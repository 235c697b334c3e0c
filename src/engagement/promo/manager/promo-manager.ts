/*
 * Holds the list of promo items and runs the updates that decide which one is on the screen.
 * Updates are queued on one promise, so two never overlap. Each first asks whether the active item
 * may stay; if none is active after that, it takes the first item that is allowed, waits for its
 * delay and shows it. `activeItem` is the state they all turn on: it is set before the delay,
 * cleared when the item hides, and may change during any wait.
 */
import { sleep } from '@/foundation/async';
import { DebugLogger, managerLog } from '../debug-logger';
import { DuplicateIdsError } from '../promo-errors';
import { type PromoItem, runItemTest } from '../promo-item';
import { debugRegisty, defaultChecksRegisty, globalSettingsRegisty } from '../registries';
import { createItemDependencies, type ItemFactory, type ManagerConfig } from './manager-config';
import { canItemRedraw, canItemShow, isPageVisible } from './show-decisions';

/** Shows at most one promo at a time: the first in the list whose limits allow it. */
export class PromoManager {
  private items: PromoItem[] = [];
  private activeItem: PromoItem | undefined;
  private isUpdatePaused = false;
  private updatePromise = Promise.resolve();

  constructor(config: ManagerConfig, factories: readonly ItemFactory[]) {
    // The registries come before the factories, because taking an item already reads the debug
    // settings and the item's checks.
    globalSettingsRegisty.setup(config.globalSettings ?? {});
    debugRegisty.setup(config.debug ?? {});
    defaultChecksRegisty.setup(config.defaultChecks ?? {});
    DebugLogger.setDebug(debugRegisty.get('DEBUG'));

    // The order of the factories becomes the order of preference.
    for (const createItem of factories) this.take(createItem(createItemDependencies(config)));
    if (globalSettingsRegisty.get('DISABLED')) {
      managerLog.info('globalSettings.DISABLED');
      this.items = [];
    }
    document.addEventListener('visibilitychange', this.onVisibilityChange);
  }

  /** Never rejects. */
  update(): Promise<void> {
    return this.queueUpdate(false);
  }

  /**
   * An update that is already running carries on; those that start while the pause lasts, queued
   * ones included, do nothing.
   */
  pause(): void {
    this.isUpdatePaused = true;
  }

  resume(): void {
    this.isUpdatePaused = false;
  }

  /**
   * The callback runs after the caller's current code, never within the call.
   */
  ready(callback: () => void): void {
    queueMicrotask(callback);
  }

  /**
   * An item that fails to reset is logged and does not stop the others.
   */
  async reset(): Promise<void> {
    await Promise.all(
      this.items.map((item) => item.reset().catch((error) => managerLog.error('reset', item.id, error))),
    );
  }

  destroy(): void {
    document.removeEventListener('visibilitychange', this.onVisibilityChange);
    // The list is emptied in place, so a choice that is still going through it ends at its next
    // step.
    for (const item of this.items.splice(0)) item.destroy();
    this.resetActivePromo();
  }

  /** Forgets the active item without hiding it. */
  resetActivePromo(): void {
    this.activeItem = undefined;
  }

  /**
   * The id keeps a late call for an earlier promo from closing the one that has taken its place.
   */
  closeActivePromo(id: string): void {
    if (this.activeItem?.id === id) this.activeItem.close();
  }

  completeActivePromo(id: string): void {
    if (this.activeItem?.id === id) this.activeItem.complete();
  }

  snoozeActivePromo(id: string): void {
    if (this.activeItem?.id === id) this.activeItem.snooze();
  }

  getActiveItem(): PromoItem | undefined {
    return this.activeItem;
  }

  hasActiveItem(): boolean {
    return this.activeItem !== undefined;
  }

  /**
   * An item is active as soon as it is chosen, but not visible while its delay runs.
   */
  getVisibleItem(): PromoItem | undefined {
    return this.activeItem?.isVisible() ? this.activeItem : undefined;
  }

  canItemShow(item: PromoItem): Promise<boolean> {
    return canItemShow(item, this.items);
  }

  canItemRedraw(item: PromoItem): Promise<boolean> {
    return canItemRedraw(item);
  }

  private readonly onVisibilityChange = () => void this.queueUpdate(true);

  /**
   * Being picked for debugging does not replace the enabling flag: an item has to pass both checks
   * to be kept.
   */
  private take(item: PromoItem): void {
    const onlyId = debugRegisty.get('SHOW_ID');
    if (onlyId && item.id !== onlyId) {
      managerLog.info('debug skip item', item.id);
    } else if (!item.get('isModelEnabledCheck')()) {
      managerLog.info('disabled item skip', item.id);
    } else {
      // Only kept items are compared, so a disabled one may share its id with another.
      if (this.items.some(({ id }) => id === item.id)) throw new DuplicateIdsError(item.id);
      item.injectManagerHandlers({ onHide: () => this.resetActivePromo() });
      this.items.push(item);
    }
  }

  private queueUpdate(isByVisibility: boolean): Promise<void> {
    // The error is caught before the promise becomes the new end of the queue; otherwise one
    // failed update would block all that follow.
    this.updatePromise = this.updatePromise
      .then(() => this.runUpdate(isByVisibility))
      .catch((error) => managerLog.error('update', 'global', error));
    return this.updatePromise;
  }

  private async runUpdate(isByVisibility: boolean): Promise<void> {
    if (this.isUpdatePaused) return managerLog.info('update', 'paused', 'use resume() to turn updating on');
    if (this.activeItem) {
      if (isByVisibility && this.activeItem.get('ignoreRedrawOnVisibilityChange')) return;
      await this.keepOrHide(this.activeItem);
    }
    // If hiding has just cleared the active item, this same update goes on to choose another.
    if (this.activeItem) return;

    const item = await this.choose();
    if (!item) return;
    // Claimed before the delay, so that whatever clears it meanwhile, such as `destroy()`, also
    // prevents the show.
    this.activeItem = item;
    await sleep(item.get('showDelay'));
    try {
      // By now another page may be on the screen.
      await runItemTest(globalSettingsRegisty.get('test'), item);
      if (this.activeItem === item) item.show();
    } catch (error) {
      managerLog.error('update', error);
      // An item that never appeared gives up its place, or it would keep the others out. One that
      // is visible stays active, so that it can still be closed.
      if (!item.isVisible()) this.resetActivePromo();
    }
  }

  private async keepOrHide(item: PromoItem): Promise<void> {
    try {
      // Asking may take a while, as the item's own test is awaited.
      const canStay = await this.canItemRedraw(item);
      // The user may have closed it meanwhile.
      if (this.activeItem !== item) return;
      if (!canStay) item.hide();
      else if (item.isBeShowen()) item.redraw();
      else item.show();
    } catch (error) {
      managerLog.error('update redraw', error);
      if (item.isVisible()) item.hide();
    }
  }

  private async choose(): Promise<PromoItem | undefined> {
    for (const item of this.items) {
      if (!isPageVisible() && !item.get('showInActiveTabOnly')) continue;
      try {
        // Items are asked one at a time, so the documents of later ones are not requested once an
        // earlier one fits. An item whose check fails is logged and passed over.
        if (await this.canItemShow(item)) return item;
      } catch (error) {
        managerLog.error('update choose', item.id, error);
      }
    }
    return undefined;
  }
}
