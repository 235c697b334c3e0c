import { once } from 'es-toolkit';
import { createGlobalAction, createGlobalState } from '@/foundation/state';
import { getActivePromos, getPromoEntries, type PromoConfigEntry } from './promo-config';
import { createDefaultPromoInfo, type PromoInfo, updateStoredPromoInfo } from './promo-rules';
import { readPromoInfo, writePromoInfo } from './promo-storage';

const NATIVE_PROMO_NAMESPACE = 'calendar/nativePromoState';

interface NativePromoState {
  storedInfo: readonly PromoInfo[];
  isLoaded: boolean;
  promoConfig: readonly PromoConfigEntry[];
}

export const nativePromoState = createGlobalState<NativePromoState>(NATIVE_PROMO_NAMESPACE, {
  storedInfo: [],
  isLoaded: false,
  promoConfig: getActivePromos(getPromoEntries()),
});

/** The first screen that may show a promo starts it. */
export const loadPromoInfo = once(async () => {
  const stored = await readPromoInfo();
  // Promos wait for the next start: the first show would be written over what the user has closed for good.
  if (stored === undefined) return;
  nativePromoState.set(({ promoConfig: [first] }) => ({
    storedInfo: stored ?? (first?.type ? [createDefaultPromoInfo(first.type)] : []),
    isLoaded: true,
  }));
});

const storePromoInfo = createGlobalAction(
  `${NATIVE_PROMO_NAMESPACE}/storePromoInfo`,
  async ({ info }: { info: readonly PromoInfo[] }) => ((await writePromoInfo(info)) ? info : undefined),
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
  const info = updateStoredPromoInfo({ storedInfo, promoConfig, type, action });
  void storePromoInfo({ info });
  nativePromoState.set(() => ({ storedInfo: info }));
}
