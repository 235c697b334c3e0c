/*
 * Checks which question about the range follows from the fields changed in a save. An expected {}
 * means asking with nothing hidden, hideRange names the choice left out, and null means no
 * question.
 */
import { expect, it } from 'vitest';
import type { EventFormField } from '@/components/form-model';
import { getRangeQuestion } from './get-range-question';

/**
 * The defaults describe a user who may change the series but not invite guests to the following
 * events; a row passes rights only where it departs from that.
 */
const ask = (
  updatedFields: EventFormField[] | undefined,
  recurrenceID: string | null,
  { canInviteToFollowing = false, canChangeSeries = true } = {},
) =>
  getRangeQuestion(
    { event: { uri: { uid: 'A', calendar: 'C', recurrenceID }, event: {} }, updatedFields },
    { canInviteToFollowing, canChangeSeries },
  );

/**
 * Only its presence matters to the function, which does not read the time in it.
 */
const occurrence = '2027-03-17T07:00:00.000Z';

// The row with both guests and the rule settles the order of the checks: the rule hides ONE before
// the guests could hide FOLLOWING.
it.each<[string, Parameters<typeof ask>, object | null]>([
  ['a title of an occurrence', [['title'], occurrence], {}],
  ['its guests', [['title', 'attendees'], occurrence], { hideRange: 'FOLLOWING' }],
  [
    'its guests, where they may join the following ones',
    [['attendees'], occurrence, { canInviteToFollowing: true }],
    {},
  ],
  ['its guests along with the rule', [['attendees', 'recurrence'], occurrence], { hideRange: 'ONE' }],
  ['its calendar', [['calendar', 'reminder'], occurrence], { hideRange: 'ONE' }],
  ['the calendar in which a guest has it', [['calendar'], occurrence, { canChangeSeries: false }], null],
  ["what is the user's own affair", [['reminder', 'color'], occurrence], null],
  ['nobody knows what', [undefined, occurrence], null],
  ['a single event or a whole series', [['title', 'recurrence'], null], null],
])('%s', (_name, save, question) => {
  expect(ask(...save)).toEqual(question);
});
