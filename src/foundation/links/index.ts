export { buildUrl, compactParams } from './build-url';
export { isUnderAddress } from './is-under-address';
export { isEmptyOrUrl, isUrl } from './is-url';
export { saveFile } from './save-file';
export {
  createWindowOpener,
  LinkTarget,
  type LinkToOpen,
  type WebviewBridge,
  type WindowOpener,
  type WindowOpenerOptions,
  type WindowOpenFeatures,
  type WindowOpenSettings,
  type WindowOpenStrategy,
} from './window-opener';
