import { beforeEach, expect, it, vi } from 'vitest';
import { createModuleLoader, type LoaderError, type ModuleLoader } from './module-loader';

let loader: ModuleLoader;

beforeEach(() => {
  document.head.replaceChildren();
  loader = createModuleLoader(document);
  loader.require.config({ baseUrl: '/plugins/', bundles: { pair: ['first', 'second'] } });
});

function load(...names: string[]): Promise<unknown[]> {
  return new Promise((resolve, reject) => {
    loader.require(names, (...modules) => resolve(modules), reject);
  });
}

/** Plays the network: the script of that address defines its modules and ends. */
async function answer(src: string, define: () => void): Promise<void> {
  const script = await vi.waitUntil(() => document.querySelector<HTMLScriptElement>(`script[src="${src}"]`));
  const current = vi.spyOn(document, 'currentScript', 'get').mockReturnValue(script);
  define();
  current.mockRestore();
  script.onload?.(new Event('load'));
}

it('runs each module once, after what it needs', async () => {
  const { define } = loader;
  const run = vi.fn((base: { name: string }) => `${base.name} and more`);
  define('base', { name: 'base' });
  define('more', ['base'], run);
  expect(await load('more', 'base')).toEqual(['base and more', { name: 'base' }]);
  expect(loader.require('more')).toBe('base and more');
  expect(run).toHaveBeenCalledOnce();
  expect(() => loader.require('unknown')).toThrow('Module "unknown" has not been loaded yet');
});

it('fetches scripts, also one that holds several modules', async () => {
  const loading = load('plugin', 'second');
  await answer('/plugins/plugin.js', () => loader.define(['first'], (first: number) => first + 1));
  await answer('/plugins/pair.js', () => {
    loader.define('first', [], () => 1);
    loader.define('second', [], () => 'two');
  });
  expect(await loading).toEqual([2, 'two']);
  expect(document.querySelectorAll('script')).toHaveLength(2);
});

it('lets modules need each other', async () => {
  loader.define('a', ['exports', 'b'], (exports: { name?: string }) => {
    exports.name = 'a';
  });
  loader.define('b', ['a'], (a: { name?: string }) => ({ nameOfA: () => a.name }));
  const [, b] = await load('a', 'b');
  expect((b as { nameOfA: () => string }).nameOfA()).toBe('a');
});

it('tells its error handler of a script that cannot be had, and tries again later', async () => {
  const onError = vi.fn<(error: LoaderError) => void>();
  loader.require.onError = onError;
  loader.require(['gone'], () => undefined);
  const script = await vi.waitUntil(() => document.querySelector('script'));
  script.onerror?.('');
  await vi.waitFor(() => expect(onError).toHaveBeenCalled());
  expect(onError.mock.calls[0]?.[0]).toMatchObject({ requireType: 'scripterror', requireModules: ['gone'] });

  script.remove();
  const loading = load('gone');
  await answer('/plugins/gone.js', () => loader.define({ isBack: true }));
  expect(await loading).toEqual([{ isBack: true }]);
});
