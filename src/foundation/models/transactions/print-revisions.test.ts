/*
 * Replaces the console's methods with mocks, so that what the printer writes can be compared
 * argument by argument. One log is printed three times, and each printing depends on what the ones
 * before have already shown.
 */
import { expect, it, vi } from 'vitest';
import { Plexolog } from '../../request/log/plexolog';
import { createRevisionPrinter } from './print-revisions';

it('prints each revision once, the newest ones marked', () => {
  const lines: unknown[][] = [];
  vi.spyOn(console, 'group').mockImplementation(() => {});
  vi.spyOn(console, 'log').mockImplementation((...parts: unknown[]) => void lines.push(parts));
  const log = new Plexolog();
  const print = createRevisionPrinter(log);
  log.add('messages/marks:done', { url: '/marks', rev: 5, data: { marks: '[{"id":1}]' } });
  log.add('messages/status:done', { url: '/status', rev: 3, data: { offset: 0, limit: 10, folder: 1 } });
  log.add('no revision', { url: '/status' });
  print();
  // Position 0 is the format; 3 holds the revision's style, 4 the revision, 10 the address and 11
  // the summary.
  expect(lines.map((parts) => [parts[3], parts[4], parts[10]])).toEqual([
    ['color: #b46af7; font-weight: bold;', 5, '/marks'],
    ['color: #FF1100', 3, '/status'],
  ]);
  expect(lines.map((parts) => parts[11])).toEqual([{ id: 1 }, { offset: 0, limit: 10 }]);
  print();
  expect(lines[2]).toEqual(['Last printed rev:', 5, ' (or use logger.printRevisions(true)']);
  // Two lines, one notice, then the two lines again make five.
  print(true);
  expect(lines).toHaveLength(5);
});
