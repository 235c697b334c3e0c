/*
 * Decides which promo is due and how a show or a dismissal changes the records. The functions
 * change nothing in place: they take the configuration and records and return an entry or a new
 * list, which the caller has to keep.
 */
import { PROMO_TIMEOUT } from '@/config/constants';
import type { PromoConfigEntry } from './promo-config';

export interface PromoInfo {
  type: string;
  /** False once dismissed or shown often enough. */
  isVisible: boolean;
  shownCounter: number;
  /** 0 for never. */
  lastShownTimestamp: number;
}

interface PromoRecords {
  promoConfig: readonly PromoConfigEntry[];
  storedInfo: readonly PromoInfo[];
}

interface PromoRequest extends PromoRecords {
  /** The types that the asking screen can show. */
  availablePromoCollection: readonly string[];
  isLoaded: boolean;
}

interface PromoChange extends PromoRecords {
  type: string;
  action: 'increaseCounter' | 'hide';
}

export function createDefaultPromoInfo(type: string): PromoInfo {
  return { type, isVisible: true, shownCounter: 0, lastShownTimestamp: 0 };
}

export function choosePromoToShow({
  promoConfig,
  storedInfo,
  availablePromoCollection,
  isLoaded,
}: PromoRequest): PromoConfigEntry | undefined {
  if (!isLoaded) return undefined;
  // The absolute value keeps a timestamp ahead of the clock from giving a negative time.
  const getTimeSince = (timestamp: number) => Math.abs(Date.now() - timestamp);
  // Records of promos that are no longer configured count too; the 0 covers an empty list.
  const lastShowOfAny = Math.max(0, ...storedInfo.map((info) => info.lastShownTimestamp));
  if (getTimeSince(lastShowOfAny) < PROMO_TIMEOUT) return undefined;

  return promoConfig.find(({ type, showTimeout }) => {
    if (!availablePromoCollection.includes(type)) return false;
    const { isVisible, lastShownTimestamp } = findInfo(storedInfo, type);
    return isVisible && (lastShownTimestamp === 0 || getTimeSince(lastShownTimestamp) > showTimeout);
  });
}

export function updateStoredPromoInfo({ storedInfo, promoConfig, type, action }: PromoChange): PromoInfo[] {
  const info = findInfo(storedInfo, type);
  const maxShows = promoConfig.find((entry) => entry.type === type)?.show_max_count ?? 0;
  // A dismissal leaves counter and timestamp alone, so it does not start a new pause.
  const changed = action === 'hide' ? { ...info, isVisible: false } : countShow(info, maxShows);
  // Compared by identity: a type without a record got a fresh default, which is not in the list
  // and has to be appended.
  if (!storedInfo.includes(info)) return [...storedInfo, changed];
  return storedInfo.map((other) => (other === info ? changed : other));
}

function findInfo(storedInfo: readonly PromoInfo[], type: string): PromoInfo {
  return storedInfo.find((info) => info.type === type) ?? createDefaultPromoInfo(type);
}

function countShow(info: PromoInfo, maxShows: number): PromoInfo {
  // With a limit of 5, the fifth show stores 5 and hides the promo; a sixth would leave the
  // counter at 5 but still renew the timestamp.
  const shows = info.shownCounter + 1;
  return {
    ...info,
    lastShownTimestamp: Date.now(),
    isVisible: info.isVisible && shows < maxShows,
    shownCounter: shows <= maxShows ? shows : info.shownCounter,
  };
}
