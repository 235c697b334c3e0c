export { buildUrl, compactParams } from './build-url';
export { isUnderAddress } from './is-under-address';
export { isEmptyOrUrl, isUrl } from './is-url';
export { loadImage } from './load-image';
export { saveFile } from './save-file';
export { allowLeavingFor, isOtherSite, stayOnPage } from './stay-on-page';
export {
  createWindowOpener,
  LinkTarget,
} from './window-opener';
export { withScheme } from './with-scheme';
