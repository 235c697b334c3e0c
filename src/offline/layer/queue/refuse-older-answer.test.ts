/*
 * Checks when a waiting TENTATIVE answer may still go out, by the status the server now has and
 * when the event was updated there.
 */
import { expect, it } from 'vitest';
import { AttendeeStatus } from '@/config';
import { OwnWrites } from './own-writes';
import { AnsweredSinceError, refuseOlderAnswer } from './refuse-older-answer';

it('takes no earlier answer of the queue for one that was given on another device', () => {
  const now = Date.now();
  const ownWrites = new OwnWrites();
  const send = (status: AttendeeStatus, writtenAt: number) => () => {
    const newest = { uid: 'MEETING', status, updatedAt: new Date(writtenAt).toISOString() };
    const former = [{ status: AttendeeStatus.ACCEPTED }];
    const options = { madeAt: now - 60_000, former: former as never, ownWrites };
    refuseOlderAnswer({ input: { status: AttendeeStatus.TENTATIVE } } as never, newest as never, options);
  };
  // Others have changed the meeting since.
  expect(send(AttendeeStatus.ACCEPTED, now - 30_000)).not.toThrow();
  // With this write noted, a changed status as old as `now` passes for the queue's own.
  ownWrites.add('MEETING', now);
  expect(send(AttendeeStatus.DECLINED, now)).not.toThrow();
  // Ten seconds past that write, DECLINED counts as a newer answer.
  expect(send(AttendeeStatus.DECLINED, now + 10_000)).toThrow(AnsweredSinceError);
});
