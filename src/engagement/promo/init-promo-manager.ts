/*
 * Puts together the page's promo manager: feature flags supply the promos, helper flags and scoped
 * storage hold their counters, and page events start updates. The factories are made first, then
 * handed to the manager with the default limits, and only after that does the manager follow the
 * pages. No update is requested directly here; one comes from a page event, a change of the tab's
 * visibility or the caller.
 */
import { scopedLocalStorage } from '@/client/user';
import { ThemeAppearance } from '@/config';
import {
  IGNORE_GLOBAL_SHOW_INTERVAL,
  IGNORE_SHOW_INTERVAL,
  IGNORE_SHOW_LIMIT,
  PROMO_DEBUG,
  PROMO_DISABLED,
  PROMO_FORCE_SHOW_ID,
  PROMO_TIMEOUT,
} from '@/config/constants';
import { features } from '@/config/features';
import { getMailFlags, mailFlags } from '@/config/helper-flags';
import { sleep } from '@/foundation/async';
import { CoreError } from '@/foundation/errors';
import { tryOr } from '@/foundation/functions';
import { isString } from '@/foundation/guards';
import { coreLoggerDispatchError, coreLoggerDispatchKnownError } from '@/foundation/page';
import { isFormPage, pageChanges } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { calendarWindowOpen } from '@/ui/links';
import { settledScreens } from '@/ui/native';
import { selectAppearance, themeState } from '@/ui/theme';
import { createCardRoot } from '../card-root';
import { componentRenderer } from './component-renderer';
import { createDivkitPromoModels } from './divkit/divkit-models';
import { mailFeaturesToFeatures3promo } from './divkit/promo-configs';
import { initDefaultPromoManager } from './manager/default-promo-manager';
import type { ItemFactory } from './manager/manager-config';
import type { PromoManager } from './manager/promo-manager';
import styles from './promo.module.css';
import { msToSec } from './promo-time';

const FLAGS_TIMEOUT_MS = 10_000;

/**
 * Any appearance other than dark counts as light.
 */
const getTheme = () => (selectAppearance() === ThemeAppearance.dark ? 'dark' : 'light');

/** Fails while the flags have not come: their empty counters would bring a closed promo back. */
function createFlagsWait(): () => Promise<void> {
  // Shared by all promos and kept between calls, so the ten seconds run once, from the first call.
  // After that a call made while the flags are still missing fails without a further wait.
  let patience: Promise<boolean> | undefined;
  return async () => {
    // Only the first update waits.
    patience ??= sleep(FLAGS_TIMEOUT_MS).then(() => false);
    // When both promises have settled, the first in the list wins, so flags that come after the
    // time limit are still accepted by the next update.
    const hasCome = await Promise.race([getMailFlags(), patience]);
    if (!hasCome) throw new CoreError('The helper flags have not come', { kind: 'PROMO/NO_FLAGS' });
  };
}

function createFactories(): ItemFactory[] {
  // One parent for all the cards, made even if no promo is configured.
  const root = createCardRoot();
  return createDivkitPromoModels({
    elementClass: styles.divkit,
    elementCss: { hide: { classList: [styles.divkitHide].filter(isString) }, show: {} },
    vexorSend: (name, params) => getVexor().send(name, params),
    windowOpen: calendarWindowOpen,
    coreLoggerDispatchKnownError,
    features3promo: mailFeaturesToFeatures3promo(features),
    getTheme,
    // The listener gets the theme worked out afresh, not the value that the state reports.
    subscribeTheme: (listener) => themeState.subscribe(() => listener(getTheme())),
    addCustomParams: { project: 'calendar' },
    waitForFlags: createFlagsWait(),
    modelProps: { getParent: () => root },
  });
}

/** On another page the card stays if its target is there, too. On a form it is only out of sight. */
function followPages(manager: PromoManager): void {
  const follow = () => {
    // An update on a form could find the target missing and hide the card, which is meant to be
    // there again after the form.
    if (!isFormPage()) void manager.update();
  };
  pageChanges.subscribe(follow);
  // Until then the target may be missing: the page's code or its events were still on their way.
  settledScreens.subscribe(follow);
}

export function initPromoManager(): PromoManager {
  // A failure to build the factories costs the promos but not the page: it is reported, and the
  // manager starts with an empty list.
  const factories = tryOr(createFactories, (error: unknown): ItemFactory[] => {
    coreLoggerDispatchError(error, { location: 'divkit-model' });
    return [];
  });
  // The limits are defaults for promos whose own flags set none. The global test runs when a promo
  // is chosen and again just before it is shown, so a promo chosen before the user opened a form
  // is not drawn over that form.
  const manager = initDefaultPromoManager(
    {
      closeLimit: 3,
      showLimit: 10,
      showInterval: 30,
      showDelay: 600,
      promoTimeout: msToSec(PROMO_TIMEOUT),
      promoDisabled: PROMO_DISABLED,
      showId: PROMO_FORCE_SHOW_ID,
      debugLog: PROMO_DEBUG,
      ignoreShowInterval: IGNORE_SHOW_INTERVAL,
      ignoreGlobalShowInterval: IGNORE_GLOBAL_SHOW_INTERVAL,
      ignoreShowLimit: IGNORE_SHOW_LIMIT,
      override: { globalSettings: { test: (pass, fail) => (isFormPage() ? fail() : pass()) } },
    },
    {
      stores: {
        flags: { flags: mailFlags },
        localStorage: {
          // Called through arrows, the methods keep `scopedLocalStorage` as their `this`.
          getAsJSON: (key) => scopedLocalStorage.getAsJSON(key),
          setAsJSON: (key, value) => scopedLocalStorage.setAsJSON(key, value),
          removeItem: (key) => scopedLocalStorage.removeItem(key),
        },
      },
      vexor: getVexor(),
      features,
      defaultComponentRenderDeps: componentRenderer,
    },
    factories,
  );
  followPages(manager);
  return manager;
}
