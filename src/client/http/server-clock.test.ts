/*
 * Feeds one server date to `noteServerTime` under right, slow and fast device clocks, then asks
 * `isWrittenSince` about moments around a change.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { isWrittenSince, noteServerTime } from './server-clock';

afterEach(() => vi.useRealTimers());

const DATE = 'Wed, 17 Mar 2027 09:10:00 GMT';
const CHANGED = '2027-03-17T09:05:00Z';

it.each([
  ['right', '09:10:00.900', '09:10:00.950'],
  ['right, with a slow answer', '09:09:50', '09:10:20'],
  ['ten minutes slow', '09:00:00.2', '09:00:00.4'],
  ['ten minutes fast', '09:20:00.2', '09:20:00.4'],
])('knows which word is newer when the clock of the device is %s', (_name, asked, answered) => {
  const toTime = (clock: string) => Date.parse(`2027-03-17T${clock}Z`);
  vi.useFakeTimers({ now: toTime(answered), toFake: ['Date'] });
  noteServerTime(DATE, toTime(asked));
  // Made a few minutes ago, by its own clock.
  const errorMs = Math.round((toTime(asked) - Date.parse(DATE)) / 60_000) * 60_000;
  // With the clock ten minutes slow the change reads 08:55 on the device. The lead comes out as
  // 599.6 s, so two seconds either way outweigh the missing 0.4 s.
  const changedAt = Date.parse(CHANGED) + errorMs;
  expect(isWrittenSince({ updatedAt: CHANGED }, changedAt - 2000)).toBe(true);
  expect(isWrittenSince({ updatedAt: CHANGED }, changedAt + 2000)).toBe(false);
});
