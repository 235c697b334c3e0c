export { increasePromoCounter, nativePromoState } from './native-promo-state';
export { NativePromoType } from './promo-config';
export { useChosenPromo, usePromoVisibility } from './promo-hooks';
