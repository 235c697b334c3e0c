/*
 * Runs the bundled engine script inside a bare `node:vm` context, to prove that it loads and works
 * without page globals or timers. Each test starts its own context, so no log or configuration
 * carries over, and reads results back as plain strings.
 */
import { createContext, runInContext } from 'node:vm';
import { expect, it } from 'vitest';
import source from './native-engine.ts?inline-script';

/** An engine with nothing but the language, and a console when it is given one. */
function start(globals: Record<string, unknown> = {}) {
  // The caller's globals are spread last, so a console given there replaces the undefined one.
  const context = createContext({ console: undefined, ...globals });
  runInContext(source, context);
  // The block keeps `kit` local, so one context can run several snippets without declaring it
  // twice; the block's last expression becomes the result.
  return (code: string): unknown => runInContext(`{ const kit = telemetryKit; ${code} }`, context);
}

it('logs, sorts errors and keeps them without a page', () => {
  const run = start();
  expect(run('typeof window + typeof document + typeof setTimeout')).toBe('undefined'.repeat(3));
  run(`
    const scope = kit.logger.scope('load');
    kit.logger.info('next');
    scope.warn('late', { a: 1 });
    kit.coreLoggerDispatchSelfError('x', new Error('nobody listens'));
  `);
  // The late warning counts as a child of "load", not as a third top-level entry.
  expect(
    run('JSON.stringify(kit.plexoLogger.entries().map(({ args, entries }) => [args, entries.length]))'),
  ).toBe('[[["load"],1],[["next"],0]]');
  expect(run('[kit.Tag.Self, kit.isLoggingError(new Error("GM_getTab"))].join()')).toBe('self,false');
  expect(
    run(`
      const config = { user: 'u', token: 't', build: 'b', pipelineId: 1, environment: 'e', crashFree: true };
      const errors = kit.initTracerSdk(config, { TracerSDK: kit.TracerSDK, vexor: null });
      errors.error(new Error('x'), { issueKey: 'k' });
      errors.getErrorsData().getData().map(({ issueKey, userId }) => issueKey + userId).join();
    `),
  ).toBe('ku');
});

it('writes to the console of a terminal', () => {
  const lines: string[] = [];
  const print = (...values: unknown[]) => lines.push(values.join(' '));
  const run = start({ console: { log: print, info: print, group: print, groupEnd: () => undefined } });
  run("kit.logger.info('hello')");
  // Two spaces, because the badge ends with one and the join adds another.
  expect(lines).toEqual(['❕  hello \x1b[0m']);
});
