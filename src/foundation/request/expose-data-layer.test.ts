/*
 * Installs the log's global hooks for real, then uses them as code in the page would.
 */
import { expect, it } from 'vitest';
import { exposeDataLayer } from './expose-data-layer';
import { plexolog } from './log/plexolog';

it('makes the log reachable from the page', async () => {
  exposeDataLayer();
  expect(Reflect.get(globalThis, 'plexolog')).toBe(plexolog);
  // An error's message and stack are not enumerable, so without the installed JSON form this would
  // give an empty record.
  expect(JSON.parse(JSON.stringify(new RangeError('no')))).toEqual({
    name: 'RangeError',
    message: 'no',
    stack: expect.stringContaining('no'),
  });

  const double = (value: number) => 2 * value;
  const logged: typeof double = Reflect.apply(Reflect.get(double, 'logger'), double, ['double']);
  // Array items are evaluated in order, so the wrapped call has made its entry before `last` is
  // read.
  expect([logged(2), plexolog.last?.label]).toEqual([4, 'double']);

  const LoggedPromise = Reflect.get(Promise, 'Log');
  // `new` yields the promise because the function behind `Log` returns an object.
  await new LoggedPromise('load', (resolve: (value: number) => void) => resolve(1)).then(double);
  expect(plexolog.last?.chain(' ')).toMatch(/^\[\d+\] \[\[load\]\] \[\d+\] \[\[load:then:resolved\]\]$/);
});
