export type { FeatureEntry } from './feature-entry';
export type { FeaturePredicate, FeaturesConfig, UrlConfig } from './features';
export { Features, features } from './features';
export type { FeaturesAccessor } from './features-accessor';
export { createFeaturesAccessor, resetFeaturesAccessors } from './features-accessor';
export { Source } from './source';
export type { Template, TemplateValues, VariableDescriptors } from './template';
export type { ValueParser } from './value-parsers';
