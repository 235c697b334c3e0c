export { increasePromoCounter, nativePromoState } from './native-promo-state';
export { NativePromoType, type PromoConfigEntry } from './promo-config';
export { useChosenPromo, usePromoVisibility } from './promo-hooks';
export { choosePromoToShow } from './promo-rules';
