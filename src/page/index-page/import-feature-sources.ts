/*
 * Collects flags from the page's defaults, the injected remote configuration, the inline list of
 * the app configuration and, where a flag permits it, the address. It has to run after the globals
 * are set; a record that is missing or not a plain object is passed over.
 */
import { features, getAppConfig, Source } from '@/config';
import { isPlainObject } from '@/foundation/guards';
import { getPageGlobal, pageConsole } from '@/foundation/page';

/** Fills the store of flags. A later source overrides the earlier ones. */
export function importFeatureSources(): void {
  importRecord(getPageGlobal('__DEFAULT_FEATURES__'), Source.Livrac);
  const injected = getPageGlobal('__INJECTED_OSTREL__');
  if (isPlainObject(injected)) importRecord(injected.config, Source.Ostrel);
  const inline = getAppConfig()?.features.inline;
  if (inline) features.import(inline, Source.GetParam);
  // Asked last, since the permission is itself a flag from the sources above.
  if (features.has('allow-feature-dev-param')) importFromAddress(location.href);
}

function importRecord(values: unknown, source: Source): void {
  if (isPlainObject(values)) features.import(values, source);
}

/** "?ftrs=alpha+beta:10" switches flags for one developer's page. */
function importFromAddress(address: string): void {
  const list = /[?&]ftrs=([^&]*)/.exec(address)?.[1];
  if (!list) return;
  try {
    // Decoding comes first, so an encoded plus separates flags too, and a malformed escape throws
    // before anything is imported.
    features.importFromString(decodeURIComponent(list).replace(/\+/g, ' '), Source.GetParam);
  } catch (error) {
    pageConsole.error('ftrs parse error', error);
  }
}
