/*
 * Runs the built bundle in a bare context without a console, where reaching for a missing global
 * would throw, and reads the entry back.
 */
import { readFileSync } from 'node:fs';
import { createContext, runInContext } from 'node:vm';
import { expect, test } from '@playwright/test';

test('the built kit keeps a log in an engine with nothing but the language', () => {
  const engine = createContext({ console: undefined });
  runInContext(readFileSync('dist/native/telemetry-kit.js', 'utf8'), engine);
  runInContext("telemetryKit.logger.info('hello')", engine);
  expect(runInContext('telemetryKit.logger.entries().map(({ args }) => args).join()', engine)).toBe('hello');
});
