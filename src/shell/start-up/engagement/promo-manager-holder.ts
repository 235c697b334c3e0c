import { ENABLE_3PROMO } from '@/config/constants';
import { AppLogger } from '@/telemetry/logger';
import { engagementRegistry, type PromoManager } from './engagement-registry';

/** Loads the promotions where they are switched on. No failure of theirs concerns the calendar. */
export class PromoManagerHolder {
  private readonly manager = ENABLE_3PROMO ? loadManager() : undefined;

  /** Waits for the module: nobody asks a second time. */
  async update(): Promise<void> {
    try {
      await (await this.manager)?.update();
    } catch (error) {
      AppLogger.get().error('[PromoManagerHolder#update] failed to update promos', { error });
    }
  }
}

async function loadManager(): Promise<PromoManager | undefined> {
  try {
    return await (await engagementRegistry.loadPromoModule()).initPromoManager();
  } catch (error) {
    AppLogger.get().error('[PromoManagerHolder] failed to load promo module', { error });
    return undefined;
  }
}
