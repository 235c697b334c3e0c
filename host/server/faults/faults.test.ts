/*
 * Checks which calls a fault hits: by count, by exact or starred path, and by message name. Each
 * row lists the expected results of its calls in turn.
 */
import { expect, it } from 'vitest';
import { type Fault, type FaultCall, Faults } from './faults';

it.each<[string, Fault, FaultCall, boolean[]]>([
  ['always', { request: 'FetchEvents', kind: 'drop' }, { request: ['FetchEvents'] }, [true, true, true]],
  ['twice after one', { kind: 'drop', after: 1, times: 2 }, { request: ['x'] }, [false, true, true, false]],
  ['by path', { request: '/host/api/v1/*', kind: 'drop' }, { request: ['x', '/host/api/v1/ab'] }, [true]],
  ['another path', { request: '/host/api/v1', kind: 'drop' }, { request: ['/host/api/v1/ab'] }, [false]],
  ['a message', { message: 'ReadData*', kind: 'hang' }, { message: 'ReadDataV2' }, [true]],
  ['no message for a request', { request: '*', kind: 'hang' }, { message: 'ReadDataV2' }, [false]],
])('hits %s', (_name, fault, call, expected) => {
  const faults = new Faults();
  faults.set(fault);
  // One `take` for each expected value, on the same faults, so that `seen` adds up: with `after:
  // 1, times: 2` calls 2 and 3 hit.
  expect(expected.map(() => faults.take(call) !== null)).toEqual(expected);
});
