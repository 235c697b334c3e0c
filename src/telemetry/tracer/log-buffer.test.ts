/*
 * Checks three of the tracer's helpers on their own: the size limit of the log buffer, the local
 * date format and the reading of user agents.
 */
import { expect, it } from 'vitest';
import { formatTracerDate } from './format-date';
import { TracerLogBuffer } from './log-buffer';
import { readUserAgent } from './user-agent';

it('drops the oldest lines, but never the newest', () => {
  const buffer = new TracerLogBuffer();
  buffer.append('я'.repeat(35_000));
  // Each letter takes two bytes, so this line has over 70,000 of them and breaks the limit alone.
  // It stays because it is the newest.
  expect(buffer.getText().length).toBeGreaterThan(35_000);
  buffer.append('next');
  expect(buffer.getText()).toMatch(/^#1 \d+ \| next\n$/);
  for (let count = 0; count < 2000; count += 1) buffer.append('x'.repeat(100));
  const size = buffer.getText().length;
  // A line with a four-digit number takes 123 bytes here, so 520 lines fit, which make 63,960.
  expect([size > 63_800, size <= 64_000, buffer.getText().endsWith('x\n')]).toEqual([true, true, true]);
  buffer.clear();
  buffer.append('a');
  // Clearing does not restart the numbers: 0 and 1 came first, then 2 to 2001 in the loop.
  expect(buffer.getText()).toMatch(/^#2002 /);
});

it('writes local times with their offset', () => {
  const text = formatTracerDate(Date.UTC(2026, 0, 5, 3, 4, 5));
  // The day, the hour and the tens of minutes depend on the time zone of the machine.
  expect(text).toMatch(/^2026-01-0[45]T\d\d:\d4:05(?:Z|[+-]\d\d:\d\d)$/);
  expect(Date.parse(text)).toBe(Date.UTC(2026, 0, 5, 3, 4, 5));
});

it.each([
  [
    'Mozilla/5.0 (Linux; Android 14; Pixel 7 Build/X; wv) AppleWebKit/537.36 (KHTML, like Gecko) Version/4.0 Chrome/120.0.6099.43 Mobile Safari/537.36',
    ['Chrome WebView', '120.0.6099.43', 'Android', '14', undefined],
  ],
  [
    'Mozilla/5.0 (iPhone; CPU iPhone OS 17_1 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko) Version/17.1 Mobile/15E148 Safari/604.1',
    ['Safari', '17.1', 'iOS', '17.1', undefined],
  ],
  [
    'Mozilla/5.0 (Windows NT 10.0; Win64; x64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/120.0.0.0 Safari/537.36 Edg/120.0.1',
    ['Edge', '120.0.1', 'Windows', '10.0', 'amd64'],
  ],
  [
    'Mozilla/5.0 (X11; Linux x86_64; rv:121.0) Gecko/20100101 Firefox/121.0',
    ['Firefox', '121.0', 'Linux', undefined, 'amd64'],
  ],
])('reads %s', (userAgent, expected) => {
  const { browserName, browserVersion, osFamily, osVersion, osArchitecture } = readUserAgent(userAgent);
  expect([browserName, browserVersion, osFamily, osVersion, osArchitecture]).toEqual(expected);
});
