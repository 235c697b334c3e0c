/*
 * Describes the properties a promo model works with and supplies their defaults. A caller gives
 * the store, the renderer and whatever should differ; the rest comes from fixed values and from a
 * registry of checks that is asked by the promo's id. The model lays the given values over these
 * defaults when it is constructed.
 */
import type { AdDescription, ItemCallbacks, ItemRules, ItemTest, PromoItem } from '../promo-item';
import { defaultChecksRegisty } from '../registries';
import type { BaseStore } from '../stores/base-store';
import type { BaseRenderer } from './renderers';

export type Styles = Readonly<Record<string, string | undefined>>;

export interface ElementLook {
  style?: Styles;
  classList?: readonly string[];
}

export interface BaseModelProps extends ItemRules, ItemCallbacks {
  /**
   * A function receives the promo's id and returns the store for it; the model calls it once, in
   * its constructor.
   */
  store: BaseStore | ((id: string) => BaseStore);
  renderer: BaseRenderer;
  closable: boolean;
  /** While it shows, neither the show limit nor an interval ends it. */
  ignoreTimeWhenShowed: boolean;
  /** When false, a snooze counts the show instead. */
  markAsShowed: boolean;
  hideOnCompleted: boolean;
  hideOnSnooze: boolean;
  animated: boolean;
  animation?: string;
  wrapperTagName: string;
  elementStyle?: Styles;
  elementClass?: string;
  /**
   * Each look must set back the styles that the other sets, because changing the look takes away
   * the old classes but not the old styles. An empty string does that in the defaults.
   */
  elementCss: { hide: ElementLook; show: ElementLook };
  visibleAfterSetTimeout: boolean;
  description?: unknown;
  templateData?: { adDescription?: AdDescription };
  fetchStore?: (item: PromoItem) => Promise<unknown>;
  fetch?: (item: PromoItem) => Promise<unknown>;
  test: ItemTest;
  preloadingImages?: readonly string[];
}

/** Every property but these two has a default. */
export type GivenProps<Props extends BaseModelProps> = Partial<Props> &
  Pick<BaseModelProps, 'store' | 'renderer'>;

export function getDefaultModelProps(id: string): Omit<BaseModelProps, 'store' | 'renderer'> {
  return {
    closable: true,
    ignoreTestOnRedraw: false,
    hideOnRedraw: false,
    ignorePromoShowInterval: false,
    ignoreTimeWhenShowed: false,
    markAsShowed: true,
    markAsCompleted: true,
    hideOnCompleted: true,
    hideOnSnooze: true,
    ignoreRedrawOnVisibilityChange: false,
    animated: false,
    wrapperTagName: 'div',
    elementCss: {
      hide: { style: { opacity: '0', pointerEvents: 'none' } },
      show: { style: { opacity: '', pointerEvents: '' } },
    },
    visibleAfterSetTimeout: true,
    showInActiveTabOnly: false,
    // Looked up at each call, so a check that is registered later still counts. The limits and
    // intervals below are read once, when the defaults are made.
    isModelEnabledCheck: () => defaultChecksRegisty.get('isModelEnabled')(id),
    showLimit: defaultChecksRegisty.get('getShowLimit')(id),
    closeLimit: defaultChecksRegisty.get('getCloseLimit')(id),
    showDelay: defaultChecksRegisty.get('getShowDelay')(id),
    showInterval: defaultChecksRegisty.get('getShowInterval')(id),
    test: (pass) => pass(),
  };
}
