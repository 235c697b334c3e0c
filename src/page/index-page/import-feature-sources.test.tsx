/*
 * Runs the import against stubbed globals and an address set through `history`, then reads the
 * flags back from the store. The hook takes back the globals and the address after each test.
 */
import { afterEach, expect, it, vi } from 'vitest';

afterEach(() => {
  vi.unstubAllGlobals();
  history.replaceState(null, '', '/');
});

async function importSources(remote: Record<string, unknown>, address: string) {
  // The store belongs to a module, so without the reset flags would stay for the next test. Both
  // imports below come after it and thus share one store.
  vi.resetModules();
  vi.stubGlobal('__DEFAULT_FEATURES__', { provider: 'xhr', limit: 'default' });
  vi.stubGlobal('__INJECTED_OSTREL__', { config: { limit: 'remote', color: 'remote', ...remote } });
  vi.stubGlobal('__APP_CONFIG', { features: { inline: 'color:inline' } });
  history.replaceState(null, '', address);
  const { features } = await import('@/config');
  const { importFeatureSources } = await import('./import-feature-sources');
  importFeatureSources();
  return (name: string) => features.getAsString(name, 'none');
}

it('lets later sources override earlier ones', async () => {
  const get = await importSources({}, '/?ftrs=color:address');
  // `color` in the address is ignored, as nothing here sets `allow-feature-dev-param`.
  expect(['provider', 'limit', 'color'].map(get)).toEqual(['xhr', 'remote', 'inline']);
});

it('reads flags from the address where the remote configuration allows it', async () => {
  const get = await importSources(
    { 'allow-feature-dev-param': true },
    '/?a=1&ftrs=color:address+size:2%2Bnew&b=2',
  );
  // `%2B` is decoded to a plus and separates flags like a bare one. `new` has no value and reads
  // as an empty string.
  expect(['color', 'size', 'new'].map(get)).toEqual(['address', '2', '']);
});

it('keeps the other sources when the address cannot be read', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const get = await importSources({ 'allow-feature-dev-param': true }, '/?ftrs=%E0%A4%A');
  expect(get('color')).toBe('inline');
  expect(console.error).toHaveBeenCalledWith('ftrs parse error', expect.any(URIError));
});
