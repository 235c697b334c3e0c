/*
 * Reads and writes the promo records as JSON under one storage key, and reports failures instead
 * of throwing them. Reading tells three results apart: a checked list, null when the text is
 * missing or cannot be parsed, and undefined when the storage itself failed. A caller should not
 * write fresh records after undefined, as that could replace records that are still stored.
 */
import { getAppSource, isBundleOrSuperapp } from '@/config';
import { isArray, isNumber, isPlainObject, isString } from '@/foundation/guards';
import { getKeyValueStorage } from '@/storage/key-value';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { NativePromoType } from './promo-config';
import type { PromoInfo } from './promo-rules';

/**
 * The same key as in native-promo-state.ts, so both work on the same stored value.
 */
const PROMO_STORAGE_KEY = 'promo_widget_info';
const PROMO_APP_STORAGE_ERROR = 'promo_err_from_super_app_storage';
const PROMO_LOCAL_STORAGE_ERROR = 'promo_err_from_local_storage';

/** Null when nothing of use is stored, nothing when the storage fails. */
export async function readPromoInfo(): Promise<PromoInfo[] | null | undefined> {
  let isRead = false;
  try {
    const text = await (await getKeyValueStorage()).getItemOrThrow(PROMO_STORAGE_KEY);
    // Set between reading and parsing, so the catch can tell broken JSON from a failed read.
    isRead = true;
    return text ? parsePromoInfo(JSON.parse(text)) : null;
  } catch (error) {
    if (isBundleOrSuperapp(getAppSource())) {
      AppLogger.get().error('[nativePromoState#initState] unable to get promo info from storage', { error });
    } else {
      reportFailure(PROMO_LOCAL_STORAGE_ERROR, 'unable to get web promo info from local storage', error);
    }
    // Broken JSON is reported as well, yet counts as nothing stored.
    return isRead ? null : undefined;
  }
}

/** Tells whether it was written; never rejects. */
export async function writePromoInfo(info: readonly PromoInfo[]): Promise<boolean> {
  try {
    const storage = await getKeyValueStorage();
    await storage.setItem(PROMO_STORAGE_KEY, JSON.stringify(info));
    return true;
  } catch (error) {
    if (isBundleOrSuperapp(getAppSource())) {
      reportFailure(PROMO_APP_STORAGE_ERROR, 'unable to set superapp promo info to storage', error);
    } else {
      reportFailure(PROMO_LOCAL_STORAGE_ERROR, 'unable to set web promo info to local storage', error);
    }
    return false;
  }
}

/**
 * Missing or mistyped fields get the defaults of a promo never shown. A stored number such as 5 is
 * no plain object, so it turns into false, is dropped below and leaves an empty list.
 */
function parsePromoInfo(stored: unknown): PromoInfo[] {
  // When the widget was the only promo, its record was stored alone.
  const records = isArray(stored)
    ? stored
    : [isPlainObject(stored) && { ...stored, type: NativePromoType.SUPERAPP_WIDGET }];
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

function reportFailure(name: string, message: string, error: unknown): void {
  getVexor().send(name, { rlog: name, rlog_message: { message, error: String(error) } });
}
