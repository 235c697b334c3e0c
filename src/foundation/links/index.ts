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
