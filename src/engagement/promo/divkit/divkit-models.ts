/*
 * Turns the promo entries of the remote configuration into factories that the manager calls with
 * its stores and registries. A model is built from its entry alone; its document is requested only
 * when the model's fetch runs, and then stays in the closure, where mounting, aligning and the
 * search for the target read it. The storage kind of an entry decides where the counters are kept
 * and whether the helper flags have to be waited for first.
 */
import { CoreError } from '@/foundation/errors';
import type { coreLoggerDispatchKnownError } from '@/foundation/page';
import { AppLogger } from '@/telemetry/logger';
import type { ItemDependencies, ItemFactory } from '../manager/manager-config';
import { SimpleRenderer } from '../models/renderers';
import { TooltipModel, type TooltipModelProps } from '../models/tooltip-model';
import { HelperDoesntExistError } from '../promo-errors';
import type { AdDescription, PromoItem } from '../promo-item';
import { HelperStore } from '../stores/helper-store';
import { LocalStorageStore } from '../stores/local-storage-store';
import { type CardOptions, divkitTypeface, loadCardRenderer, mountDivkitCard } from './mount-divkit-card';
import {
  type FeatureSource,
  getConfigsPromoDivkit,
  getConfigsPromoParamsDivkit,
  type PromoConfig,
} from './promo-configs';
import { fetchPromoDocument, findPlaced, type PromoDocument } from './promo-document';

interface ModelOptions extends CardOptions, Partial<Pick<TooltipModelProps, 'elementClass' | 'elementCss'>> {
  configsPromoDivkit: readonly PromoConfig[];
  getFile: (name: string, item: PromoItem) => Promise<PromoDocument>;
  /** The helper flags come from the server some time after the start. */
  waitForFlags?: () => Promise<unknown>;
  adDescription?: AdDescription;
  modelProps?: Partial<TooltipModelProps>;
}

interface DivkitPromoOptions
  extends Omit<ModelOptions, 'configsPromoDivkit' | 'getFile' | 'typefaceProvider'> {
  features3promo: FeatureSource;
  addCustomParams?: Record<string, unknown>;
  coreLoggerDispatchKnownError: typeof coreLoggerDispatchKnownError;
}

/** A factory for each promo of the remote configuration. */
export function createDivkitPromoModels({
  features3promo,
  addCustomParams,
  ...options
}: DivkitPromoOptions): ItemFactory[] {
  // Parameters given by the caller win over remote ones: with `project` in `addCustomParams`, a
  // flag `nocode-param-project` has no effect.
  return makeDivkitModelFactories({
    ...options,
    configsPromoDivkit: getConfigsPromoDivkit(features3promo),
    customParams: { ...getConfigsPromoParamsDivkit(features3promo), ...addCustomParams },
    getFile: fetchPromoDocument,
    typefaceProvider: divkitTypeface,
    // The error's details are spread last, so an `id` among them replaces the promo's id.
    onDivkitError: (error, id) =>
      options.coreLoggerDispatchKnownError('divkit', error, { id, ...error.additional }),
  });
}

export function makeDivkitModelFactories(options: ModelOptions): ItemFactory[] {
  // An entry can yield no factory: 'LS' gives a list of one, while an unknown storage gives a
  // warning and an empty list, and the other promos go on.
  return options.configsPromoDivkit.flatMap((config): ItemFactory[] => {
    if (config.storage === 'LS' || config.storage === 'helper')
      return [(deps) => createModel(config, deps, options)];
    AppLogger.get().warn('[makeDivkitModelFactories] promo with an unknown storage skipped', {
      id: config.id,
    });
    return [];
  });
}

function createModel(
  config: PromoConfig,
  { models, stores }: ItemDependencies,
  options: ModelOptions,
): TooltipModel {
  const { id, storageId } = config;
  const { elementClass, elementCss } = options;
  const isInHelper = config.storage === 'helper';
  // Set only once both the document and the renderer have loaded. Until then the placement comes
  // from the configuration, or is the body if that has none.
  let promo: PromoDocument | undefined;

  // A failed attempt leaves `promo` unset, so the next call makes a new request; after a success
  // no more are made. It uses `item`, so it must not run before the model's constructor has
  // returned.
  async function fetchOnce(): Promise<PromoDocument> {
    if (promo) return promo;
    const fetched = await options.getFile(config.name, item);
    // A card that cannot be drawn must not count as shown, so its renderer is fetched now, too.
    await loadCardRenderer();
    promo = fetched;
    // If the document lists no pictures for the current theme, the model keeps the list it had.
    item.props.preloadingImages = promo.preloadImages?.[options.getTheme()] ?? item.props.preloadingImages;
    // Later sources win: the document's `props` may replace the pictures set above, and a true
    // `skipUpdatePosition` overrides the one in `props`. A missing source is ignored.
    Object.assign(item.props, promo.props, promo.skipUpdatePosition && { skipUpdatePosition: true });
    return promo;
  }

  async function requireFlag(): Promise<void> {
    // The wait must come before the lookup, as a flag that has not arrived yet would pass for an
    // unknown one.
    await options.waitForFlags?.();
    if (stores.flags.flags.get(storageId)) return;
    AppLogger.get().warn('[makeDivkitModelFactories] promo with an unknown helper flag skipped', { id });
    throw new HelperDoesntExistError(storageId);
  }

  function mount(_id: string, element: HTMLElement) {
    // An item forced for debugging is let through even when its fetch failed, and can then get
    // here without a document.
    if (!promo) throw new CoreError(`Promo "${id}" has no document`, { kind: 'PROMO/NO_DOCUMENT' });
    return mountDivkitCard(element, item, promo, options);
  }

  const item: TooltipModel = new TooltipModel(id, models.base, {
    ...config.limits,
    ...(elementCss && { elementCss }),
    elementClass,
    store: isInHelper
      ? new HelperStore(storageId, stores.flags)
      : new LocalStorageStore(storageId, stores.localStorage),
    renderer: new SimpleRenderer(id, mount),
    ignoreRedrawOnVisibilityChange: true,
    makeTransparentOnTargetOutOfScrollTarget: true,
    fetchStore: isInHelper ? requireFlag : undefined,
    templateData: options,
    fetch: fetchOnce,
    align: () => promo?.allign,
    // The configured placement wins as a whole: its fields are not mixed with those of the
    // document's placement, and both lookups use the same one.
    getTarget: () => findPlaced(config.target ?? promo?.target, 'selector'),
    getScrollableContainer: () => findPlaced(config.target ?? promo?.target, 'targetSelector'),
    ...options.modelProps,
  });
  return item;
}
