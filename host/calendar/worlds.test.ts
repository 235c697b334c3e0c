/*
 * Checks that a change noted in the database, but not yet passed on, reaches the guest once the
 * world is opened again from the same directory.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it, onTestFinished } from 'vitest';
import { Sessions } from '../server/sessions';
import { findRecords } from './delivery/event-chain';
import { colleagues } from './seed/people';
import { Worlds } from './worlds';

it('delivers at its next start what a killed server had not told the guests', async () => {
  const directory = mkdtempSync(join(tmpdir(), 'worlds-'));
  const session = new Sessions(directory).get('main');
  const worlds = new Worlds();
  onTestFinished(async () => {
    await worlds.forget(session);
    rmSync(directory, { recursive: true });
  });
  const { email } = colleagues.oleg;
  // Asks for the world each time, so that after `forget` it counts in the reopened one.
  const countCopies = async () =>
    (await findRecords(await (await worlds.of(session)).openAccount(email), 'LATE')).length;

  // Past the world's own way of changing, which would deliver at once.
  const { backend } = await (await worlds.of(session)).openAccount(session.email);
  const times = { from: '2030-03-07T06:00:00Z', to: '2030-03-07T07:00:00Z' };
  await backend.eventService.createEvent({
    eventInput: {
      uid: 'LATE',
      title: 'Late',
      description: '',
      ...times,
      attendees: [{ email, role: 'REQUIRED' }],
    },
  });
  // Only the triggers have noted the event so far; nothing has drained the outbox.
  expect(await countCopies()).toBe(0);
  // Closes the database but keeps its files; the next `of` finds the seed complete and delivers
  // before it returns.
  await worlds.forget(session);
  expect(await countCopies()).toBe(1);
});
