export { initPromoManager } from './init-promo-manager';
export { getPromoManager, getPromoManagerSync } from './manager/default-promo-manager';
export { useModelActions } from './manager/use-model-actions';
