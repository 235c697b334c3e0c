/*
 * Answers a promo's store from a helper flag and turns each mark into one save of that flag. It
 * keeps no copy: each call looks the flag up again by the store's id. When there is no such flag,
 * the getters throw at once, while the marks and the reset reject.
 */
import type { Flag } from '@/config/helper-flags';
import { HelperDoesntExistError } from '../promo-errors';
import type { FlagsDeps } from '../registries';
import { BaseStore } from './base-store';

/** Keeps the counters in a helper flag of the mail server, so that they hold on all of the user's devices. */
export class HelperStore extends BaseStore {
  constructor(
    id: string,
    private readonly deps: FlagsDeps,
  ) {
    super(id);
  }

  getShowCount(): number {
    return this.getFlag().getCount('show');
  }

  getCloseCount(): number {
    return this.getFlag().getCount('close');
  }

  getShowTime(): number {
    return this.getFlag().getTime();
  }

  isComplete(): boolean {
    return this.getFlag().isActive();
  }

  markAsShowed(): Promise<void> {
    // Both marks go in one save, so the time and the count of a show are sent together.
    return this.saveState({ time: true, hit: true });
  }

  markAsClosed(): Promise<void> {
    return this.saveState({ close: true });
  }

  markAsCompleted(): Promise<void> {
    return this.save(true);
  }

  markAsIncompleted(): Promise<void> {
    return this.save(false);
  }

  updateTime(): Promise<void> {
    return this.saveState({ time: true });
  }

  async reset(): Promise<void> {
    await this.getFlag().remove();
  }

  save(state: boolean): Promise<void> {
    return this.saveState({ state });
  }

  /**
   * Being async, it turns the throw of a missing flag into a rejection for the marks that return
   * its promise.
   */
  async saveState(marks: Parameters<Flag['save']>[0]): Promise<void> {
    await this.getFlag().save(marks);
  }

  private getFlag(): Flag {
    const flag = this.deps.flags.get(this.getId());
    if (!flag) throw new HelperDoesntExistError(this.getId());
    return flag;
  }
}
