import { expect, it, vi } from 'vitest';
import { type PackageResolverInput, parseVersion, pickVersion, trebbo } from './trebbo';

const url = {
  local: './node_modules/',
  default: { dev: '/dev', prod: 'https://packages.example' },
  cdn: { dev: '/cdn-dev', prod: 'https://cdn.example' },
};

function resolve(input: Omit<PackageResolverInput, 'url'>) {
  const config = vi.fn();
  trebbo({ url, ...input }, { config });
  return config.mock.calls[0]?.[0].paths;
}

it('gives each package its address', () => {
  const paths = resolve({
    lang: 'ru_RU',
    local: {
      versions: {
        local: { 'themes.outsource': '3.10.1', '@scope/kit': '1.0.0', '@scope/only-css': '2.0.0' },
      },
      packages: {
        'themes.outsource': { path: '/', i18n: true, source: 'cdn' },
        '@scope/kit': { paths: ['/', '/css'] },
      },
    },
    remote: {
      versions: {
        default: { '@scope/kit': '1.2.0', other: '5.0.0' },
        projects: { mail: { other: '5.1.0' } },
      },
    },
  });
  expect(paths).toEqual({
    'themes.outsource': 'https://cdn.example/themes.outsource/3.10.1/ru_RU/',
    '@scope/kit': 'https://packages.example/kit/1.2.0/',
    '@scope/kit/css': 'https://packages.example/kit/1.2.0/css',
    '@scope/only-css': 'https://packages.example/only-css/2.0.0/index',
    other: 'https://packages.example/other/5.1.0/index',
  });
});

it('takes branches and local folders in development only', () => {
  const local = {
    versions: { local: { kit: 'my-branch', tool: '1.0.0' } },
    packages: { kit: { i18n: true }, tool: { local: true } },
  };
  expect(resolve({ env: 'development', local })).toEqual({
    kit: '/dev/kit/my-branch/index',
    tool: './node_modules/tool/index',
  });
  expect(resolve({ local }).kit).toBe('https://packages.example/kit/my-branch/ru_RU/index');
});

it.each([
  ['1.2.9', '1.3.0', '1.3.0'],
  ['1.2', '1.2.1', '1.2.1'],
  ['1.2.3', '1.2', '1.2'],
  ['1.10.0', '1.9.0', '1.10.0'],
  ['1.2.3-beta.4', '1.2.3-beta.3', '1.2.3-beta.4'],
])('of a local %s and a remote %s it picks %s', (local, remote, picked) => {
  expect(pickVersion(parseVersion(local), parseVersion(remote), false).version).toBe(picked);
});

it.each([
  ['1.2.3', '1.2.3-beta.1', 'compare 1.2.3 and 1.2.3-beta.1 versions due their inconsistency'],
  ['my-branch', '1.2.3', 'compare my-branch and 1.2.3 versions due their types'],
])('cannot compare %s and %s', (local, remote, failure) => {
  const compare = () => pickVersion(parseVersion(local), parseVersion(remote), false);
  expect(compare).toThrow(`[marvesto-ssi] Failed to ${failure}`);
});

it('configures nothing when an address is missing', () => {
  const local = { versions: { local: { kit: '1.0.0' } }, packages: { kit: { source: 'hb' } } };
  expect(() => resolve({ local })).toThrow('[marvesto-ssi] Failed to urls not configured for hb');
  expect(() => trebbo({ url, local }, undefined)).toThrow('detect requirejs instance in window');
});
