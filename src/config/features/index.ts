export { Features, features } from './features';
export { createFeaturesAccessor, resetFeaturesAccessors } from './features-accessor';
export { Source } from './source';
