/*
 * Pins the edges of the delay and trigger rules to a fixed clock, where one millisecond decides
 * the result.
 */
import { expect, it } from 'vitest';
import { decideOnTriggers, getRemainingDelay, getTriggerDueTime } from './waiting';

const NOW = 1000;

// 900 + 100 - 1000 leaves 0, which still counts as waiting; starting at 899 leaves -1, so nothing
// remains.
it.each([
  ['no delay, though the clock was set back', 2000, 0, undefined],
  ['its last moment', 900, 100, 0],
  ['just over', 899, 100, undefined],
])('a delay: %s', (_name, activeFrom, delay, remaining) => {
  expect(getRemainingDelay(activeFrom, delay, NOW)).toBe(remaining);
});

// Fired at 900, a lifetime of 100 still holds at 1000, but 99 has expired. Null means no expiry,
// whereas 0 expires at once.
it.each([
  [100, 950],
  [99, undefined],
  [0, undefined],
  [null, 950],
])('a trigger of 100 ms ago that lasts %s ms is due at %s', (expireTime, dueAt) => {
  expect(getTriggerDueTime(900, { type: 'saved', minDelay: 50, expireTime }, NOW)).toBe(dueAt);
});

it.each([
  ['none is needed', undefined, undefined, { isDue: true }],
  ['none has fired', undefined, [], { isDue: false }],
  ['the earliest is waited for', undefined, [3000, 2000], { isDue: false, awaitedAt: 2000 }],
  ['one is due this moment', undefined, [3000, NOW], { isDue: true }],
  ['a wait goes on, though another is due', 2000, [500], { isDue: false, awaitedAt: 2000 }],
  ['a wait has ended, though its trigger has expired', NOW, [], { isDue: true }],
])('triggers: %s', (_name, awaitedAt, dueTimes, decision) => {
  expect(decideOnTriggers({ awaitedAt, dueTimes }, NOW)).toEqual(decision);
});
