/*
 * Checks that copies are recognised by uri and reported; the spy keeps the reports from being
 * sent.
 */
import { expect, it, vi } from 'vitest';
import { getVexor } from '@/telemetry/radar';
import { deduplicateEvents } from './deduplicate-events';

it('keeps the first of each event and reports how the copies differ', () => {
  const send = vi.spyOn(getVexor(), 'send').mockReturnValue();
  const first = { uri: 'a', title: 'Обед' };
  const other = { uri: 'b', title: 'Обед' };

  // Equal titles under different uris are no copies.
  expect(deduplicateEvents([first, other])).toEqual([first, other]);
  expect(send).not.toHaveBeenCalled();

  // One copy among three events: the uri matches, so title alone is listed as differing.
  expect(deduplicateEvents([first, other, { uri: 'a', title: 'Ужин' }])).toEqual([first, other]);
  expect(send.mock.calls).toMatchObject([
    ['events_deduplicated', { v: 1, dwh: { totalEvents: 3, events: [{ uri: 'a', fields: 'title' }] } }],
  ]);
});
