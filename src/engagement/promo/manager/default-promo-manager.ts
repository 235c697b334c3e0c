/*
 * Makes the page's single promo manager and gives access to it. The options and feature flags are
 * turned into a configuration, the caller's override is laid over it, and the new manager is
 * published twice: in a module variable for reading at once, and through a promise for code that
 * may run before it exists. The item checks are closures over the flags, which are therefore read
 * when a check is called and not when the configuration is built.
 */
import type { Features } from '@/config/features';
import { createOpenPromise } from '@/foundation/async';
import { isPlainObject } from '@/foundation/guards';
import type { VexorClient } from '@/foundation/page';
import { deepMergeAll } from '@/foundation/plain-data';
import type { ComponentRendererDeps } from '../registries';
import type { ItemFactory, ManagerConfig } from './manager-config';
import { PromoManager } from './promo-manager';

interface DefaultManagerOptions {
  closeLimit: number;
  showLimit: number;
  /** Seconds. */
  showInterval: number;
  /** Milliseconds. */
  showDelay: number;
  /** Seconds between shows of any two items. */
  promoTimeout: number;
  promoDisabled: boolean;
  /** Forces this item, for debugging. */
  showId: string;
  debugLog: boolean;
  ignoreShowInterval: boolean;
  ignoreGlobalShowInterval: boolean;
  ignoreShowLimit: boolean;
  override?: ManagerConfig;
}

interface DefaultManagerDependencies {
  stores: ManagerConfig['stores'];
  vexor: Pick<VexorClient, 'send'>;
  features: Pick<Features, 'has' | 'getAsInt' | 'getAsDuration'>;
  defaultComponentRenderDeps: ComponentRendererDeps;
}

let manager: PromoManager | undefined;
const managerReady = createOpenPromise<PromoManager>();

/**
 * May be called before the manager is made; the promise stays pending until then.
 */
export function getPromoManager(): Promise<PromoManager> {
  return managerReady.promise;
}

/**
 * Gives undefined until the manager has been made, so callers must allow for that.
 */
export function getPromoManagerSync(): PromoManager | undefined {
  return manager;
}

/** Makes the page's one manager, whose items are switched on and tuned by feature flags. */
export function initDefaultPromoManager(
  options: DefaultManagerOptions,
  dependencies: DefaultManagerDependencies,
  factories: readonly ItemFactory[],
): PromoManager {
  // The first call decides: the options, dependencies and factories of later calls are ignored.
  if (manager) return manager;
  // The override comes second and wins key by key: one that sets only `globalSettings.test` leaves
  // the interval and the disabled switch as they were.
  const config = deepMergeAll<ManagerConfig>([createConfig(options, dependencies), options.override ?? {}], {
    // A copy of the flag collection would have lost its methods.
    isMergeableObject: isPlainObject,
  });
  // If the constructor throws, as it does on duplicate ids, the variable stays unset and the
  // promise pending.
  manager = new PromoManager(config, factories);
  managerReady.resolve(manager);
  return manager;
}

function createConfig(
  options: DefaultManagerOptions,
  { stores, vexor, features, defaultComponentRenderDeps }: DefaultManagerDependencies,
): ManagerConfig {
  // An id to show turns on the debug log and the forcing together; an empty one leaves the log to
  // `debugLog`.
  const isForced = options.showId !== '';
  return {
    defaultChecks: {
      // For the id 'one', `3promo-enable-one` switches the promo on and
      // `3promo-enable-one-close-limit` replaces the default limit on closes.
      isModelEnabled: (id) => features.has(`3promo-enable-${id}`),
      getCloseLimit: (id) => features.getAsInt(`3promo-enable-${id}-close-limit`, options.closeLimit),
      getShowLimit: (id) => features.getAsInt(`3promo-enable-${id}-show-limit`, options.showLimit),
      // Despite the flag's ending, this is the interval of the one item; the interval between any
      // two items comes from `promoTimeout` below.
      getShowInterval: (id) =>
        features.getAsDuration(`3promo-enable-${id}-promo-timeout`, options.showInterval),
      getShowDelay: (id) => features.getAsInt(`3promo-enable-${id}-show-delay`, options.showDelay),
    },
    globalSettings: { SHOW_INTERVAL: options.promoTimeout, DISABLED: options.promoDisabled },
    debug: {
      DEBUG: isForced || options.debugLog,
      SHOW_ID: options.showId,
      FORCE_SHOW: isForced,
      IGNORE_SHOW_INTERVAL: options.ignoreShowInterval,
      IGNORE_GLOBAL_SHOW_INTERVAL: options.ignoreGlobalShowInterval,
      IGNORE_SHOW_LIMIT: options.ignoreShowLimit,
    },
    stores,
    models: { base: { counter: (event, id) => vexor.send(`3p_${id}`, { i: event.join(',') }) } },
    render: { component: defaultComponentRenderDeps },
  };
}
