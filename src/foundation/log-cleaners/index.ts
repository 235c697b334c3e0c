export { cleanValue, describeError, getTypeText } from './clean-value';
export {
  authorizationCleaner,
  cleanText,
  createPropCleaner,
  defaultLogCleaners,
  openLinkCleaner,
  tokenCleaner,
  type ValueCleaner,
} from './value-cleaners';
