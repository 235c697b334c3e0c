/*
 * Compares the configuration in the page's globals with what the caller expects and tells the
 * console and the tracer of a gap. A falsy value counts as missing.
 */
import { IS_BUNDLE } from '@/config';
import { getPageGlobal, getTracerModules, pageConsole } from '@/foundation/page';

/** Reports configuration that the native side should have injected. The page goes on without it. */
export function checkNoInjectedConfigError(expected: { appCfg: boolean; features: boolean }): void {
  const noAppConfig = !getPageGlobal('__INJECTED_APP_CONFIG__');
  const noFeatures = !getPageGlobal('__INJECTED_OSTREL__');
  // A gap matters only where the source was expected: with `appCfg: false` a missing app
  // configuration alone reports nothing. Once something is reported, `detail` names the state of
  // both.
  if (!(expected.appCfg && noAppConfig) && !(expected.features && noFeatures)) return;

  const detail = { isBundle: IS_BUNDLE, noAppConfig, noFeatures };
  const error = Object.assign(
    new Error('[checkNoInjectedConfigError] expected configuration not found'),
    detail,
  );
  pageConsole.error('[checkNoInjectedConfigError] injected config not found', error, detail);
  getTracerModules().error?.error?.(error, { issueKey: 'inj-config', keys: detail });
}
