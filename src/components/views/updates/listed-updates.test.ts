/*
 * Checks how followUpdates carries a list of one row through one update. Each case gives the
 * changes already told, the update, and the uid and changes of the rows that remain.
 */
import { expect, it } from 'vitest';
import { VIRTUAL_EVENT_TEMPLATE } from '@/components/event-services';
import type { ChangeKind, EventUpdate } from './find-updates';
import { followUpdates } from './listed-updates';

const invitation = { ...VIRTUAL_EVENT_TEMPLATE, uid: 'A', status: 'NEEDS_ACTION' } as const;
/**
 * As the known state this differs in status from the row's event, which means the user has
 * answered since, and the earlier changes are dropped.
 */
const declined = { ...invitation, status: 'DECLINED' } as const;
const inNewSeries = { ...invitation, uid: 'B' };

it.each<[string, ChangeKind[], EventUpdate, [string, ChangeKind[]][]]>([
  ['moves', ['add'], { known: invitation, fresh: invitation, changes: ['updateTime'] }, [['A', ['add']]]],
  [
    'moves after its answer',
    ['add'],
    { known: declined, fresh: invitation, changes: ['updateTime'] },
    [['A', ['updateTime']]],
  ],
  [
    'changes once more',
    ['updateTime'],
    { known: invitation, fresh: invitation, changes: ['updateCall'] },
    [['A', ['updateTime', 'updateCall']]],
  ],
  ['is called off', ['add'], { known: invitation, changes: ['cancel'] }, [['A', ['cancel']]]],
  ['is called off after it was declined', ['add'], { known: declined, changes: [] }, []],
  ['is on again', ['cancel'], { fresh: invitation, changes: ['add'] }, [['A', ['add']]]],
  ['is on again, as its series was all along', ['cancel'], { fresh: invitation, changes: [] }, []],
  [
    'gets into another series',
    ['add'],
    { known: invitation, fresh: inNewSeries, changes: [] },
    [['B', ['add']]],
  ],
])('follows an event that %s', (_name, changes, update, expected) => {
  const rows = followUpdates([{ event: invitation, changes }], [update]);
  // The latest state goes first: an event that got into another series keeps A as the row's event
  // and has B as its latest.
  expect(rows.map((row) => [(row.latest ?? row.event).uid, row.changes])).toEqual(expected);
});
