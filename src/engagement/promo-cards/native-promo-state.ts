/*
 * Keeps the promo records in global state and mirrors them to key-value storage. Loading runs once
 * and turns the stored text into checked records; until it succeeds, isLoaded stays false and no
 * promo is chosen. Afterwards a counted show or a dismissal goes through the rules in
 * promo-rules.ts, and the resulting list goes both to storage and to the state.
 */
import { once } from 'es-toolkit';
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { isArray, isNumber, isPlainObject, isString } from '@/foundation/guards';
import { safeJsonParse } from '@/foundation/plain-data';
import { createGlobalAction, createGlobalState } from '@/foundation/state';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { getActivePromos, getPromoEntries, NativePromoType, type PromoConfigEntry } from './promo-config';
import { createDefaultPromoInfo, type PromoInfo, updateStoredPromoInfo } from './promo-rules';

const NATIVE_PROMO_NAMESPACE = 'calendar/nativePromoState';
const PROMO_STORAGE_KEY = 'promo_widget_info';
const PROMO_APP_STORAGE_ERROR = 'promo_err_from_super_app_storage';
const PROMO_LOCAL_STORAGE_ERROR = 'promo_err_from_local_storage';

interface NativePromoState {
  storedInfo: readonly PromoInfo[];
  isLoaded: boolean;
  promoConfig: readonly PromoConfigEntry[];
}

/**
 * The active promos are worked out once, when this module is first loaded.
 */
export const nativePromoState = createGlobalState<NativePromoState>(NATIVE_PROMO_NAMESPACE, {
  storedInfo: [],
  isLoaded: false,
  promoConfig: getActivePromos(getPromoEntries()),
});

/** The first screen that may show a promo starts it. */
export const loadPromoInfo = once(async () => {
  let text: string | null;
  try {
    // The throwing read tells a failed storage from a missing key: the first leaves isLoaded
    // false, the second starts with fresh records. As the function runs once, a failure is not
    // tried again while the page lives.
    text = await (await getKeyValueStorage()).getItemOrThrow(PROMO_STORAGE_KEY);
  } catch (error) {
    // Promos wait for the next start: the first show would be written over what the user has closed for good.
    return reportReadFailure(error);
  }
  const stored = text ? safeJsonParse(text, reportReadFailure) : undefined;
  // With nothing stored, the list starts with a default record for the first active promo, or
  // empty when there is none.
  nativePromoState.set(({ promoConfig: [first] }) => ({
    storedInfo: stored ? readRecords(stored) : first?.type ? [createDefaultPromoInfo(first.type)] : [],
    isLoaded: true,
  }));
});

/**
 * Resolves to undefined when the write fails; the failure is reported and not thrown.
 */
const storePromoInfo = createGlobalAction(
  `${NATIVE_PROMO_NAMESPACE}/storePromoInfo`,
  async ({ info }: { info: readonly PromoInfo[] }) => {
    try {
      await (await getKeyValueStorage()).setItem(PROMO_STORAGE_KEY, JSON.stringify(info));
      return info;
    } catch (error) {
      if (isBundleOrSuperapp(getAppSource()))
        sendFailure(PROMO_APP_STORAGE_ERROR, 'unable to set superapp promo info to storage', error);
      else sendFailure(PROMO_LOCAL_STORAGE_ERROR, 'unable to set web promo info to local storage', error);
      return undefined;
    }
  },
);

export const increasePromoCounter = createGlobalAction(
  `${NATIVE_PROMO_NAMESPACE}/increasePromoCounter`,
  ({ type }: { type: string }) => {
    recordPromoAction(type, 'increaseCounter');
    return { type };
  },
);

export function recordPromoAction(type: string, action: 'increaseCounter' | 'hide'): void {
  const { storedInfo, promoConfig } = nativePromoState.get();
  // The new list is computed from the current state, so two actions in a row build on each other
  // even while the first write is still running.
  const info = updateStoredPromoInfo({ storedInfo, promoConfig, type, action });
  void storePromoInfo({ info });
  // Set without waiting for the write: if storage fails, a dismissal still holds until the page is
  // left.
  nativePromoState.set(() => ({ storedInfo: info }));
}

/**
 * Makes a full record of each stored one. A lone {isVisible: false, shownCounter: 3} becomes one
 * widget record with those values and a lastShownTimestamp of 0. Records without a text as type
 * are dropped, and only an explicit false hides a promo.
 */
function readRecords(stored: unknown): PromoInfo[] {
  // When the widget was the only promo, its record was stored alone.
  const records = isArray(stored) ? stored : [{ ...Object(stored), type: NativePromoType.SUPERAPP_WIDGET }];
  return records.flatMap((record) => {
    if (!isPlainObject(record) || !isString(record.type)) return [];
    const { type, isVisible, shownCounter, lastShownTimestamp } = record;
    return {
      type,
      isVisible: isVisible !== false,
      shownCounter: isNumber(shownCounter) ? shownCounter : 0,
      lastShownTimestamp: isNumber(lastShownTimestamp) ? lastShownTimestamp : 0,
    };
  });
}

function reportReadFailure(error: unknown): void {
  if (isBundleOrSuperapp(getAppSource()))
    AppLogger.get().error('[nativePromoState#initState] unable to get promo info from storage', { error });
  else sendFailure(PROMO_LOCAL_STORAGE_ERROR, 'unable to get web promo info from local storage', error);
}

function sendFailure(name: string, message: string, error: unknown): void {
  // An error is turned into text, which keeps its name and message.
  getVexor().send(name, { rlog: name, rlog_message: { message, error: String(error) } });
}
