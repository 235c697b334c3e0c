/*
 * Checks how flags travel from the page globals through the store into the page settings. Each
 * test stubs the globals it needs before importing the config index, because the store and the
 * run-once start live in module state.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';

beforeEach(() => {
  vi.resetModules();
});

afterEach(() => {
  vi.unstubAllGlobals();
});

it('takes over the flags of the document once, each source over the ones before', async () => {
  vi.stubGlobal('__APP_CONFIG', {
    features: { online: { a: 1, b: 1, c: 1 }, braldenAdmin: { b: 3 }, inline: 'c:4', ostrelDisabled: true },
    ostrel: { Config: { a: 2, d: 2 } },
  });
  const { features, initClientFeatureFlags } = await import('..');
  initClientFeatureFlags();
  initClientFeatureFlags();
  // `a` stays 1 because the Ostrel source is disabled, `b` is overridden to 3, `c` to 4 by the
  // inline text, and `d` falls back to 0. Three imports make the update id 3; a second run would
  // have raised it.
  expect(['a', 'b', 'c', 'd'].map((name) => features.getAsInt(name, 0))).toEqual([1, 3, 4, 0]);
  expect(features.updateId).toBe(3);
});

it('reports flags that cannot be taken over', async () => {
  const dispatchError = vi.fn();
  vi.stubGlobal('coreLogger', { dispatchError });
  // Importing this text succeeds; the broken JSON is reported when `getAsJSON` parses it.
  vi.stubGlobal('__APP_CONFIG', { features: { inline: 'list:{broken' } });
  const { features, initClientFeatureFlags } = await import('..');
  initClientFeatureFlags();
  features.getAsJSON('list', []);
  expect(dispatchError).toHaveBeenCalledWith(expect.any(SyntaxError), { data: 'list' }, 'ftrs-parse');

  vi.resetModules();
  // Without `features`, reading `flags.online` throws inside the start's try block. The module
  // reset above is needed because the start has already run once.
  vi.stubGlobal('__APP_CONFIG', {});
  (await import('..')).initClientFeatureFlags();
  expect(dispatchError).toHaveBeenLastCalledWith(expect.any(TypeError), undefined, 'ftrs-init');
});

it('works the page settings out anew after an import', async () => {
  const { defaultValues, features, resetFeaturesAccessors, Source, ssrFeatureAccessor } = await import('..');
  expect(ssrFeatureAccessor()).toMatchObject({
    HEADLINE_ENABLED: false,
    INCLUDE_RATING_SSR: false,
    USE_OAUTH_VEXOR: true,
    OFFLINE_IDENTIFIER_TYPE: null,
    TOUCH_VIEW_MODES: ['agenda', 'day', 'yearView'],
  });
  // Without this hook the accessor would keep the settings worked out by the first call.
  features.onUpdate(resetFeaturesAccessors);
  features.import(
    {
      'enabled-touch-view-modes': 'day,week',
      'offline-idtor': true,
      'offline-idtor-type': 'unknown',
      'all-hosts': null,
    },
    Source.Ostrel,
  );
  // The configured "day" is a duplicate and is dropped, so just "week" is appended. The unknown
  // identifier type falls back to the touch default, and a null "all-hosts" must not break the
  // host lookups.
  expect(ssrFeatureAccessor('TOUCH_VIEW_MODES')).toEqual(['agenda', 'day', 'yearView', 'week']);
  expect(defaultValues('OFFLINE_IDENTIFIER_TYPE')).toBe('hiding-auto-idle');
  expect(() => defaultValues('UNKNOWN')).toThrow('В ssrFeatureAccessor не определен ключ UNKNOWN');
});
