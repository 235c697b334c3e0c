/*
 * Checks when refuseOutdatedAnswer lets an answer to an invitation pass and when it throws. The
 * first table pits the answer against the newest state of the event and looks at the error's
 * message; the second looks at holdsForSeries, which tells whether the answer may still go to the
 * rest of the series.
 */
import { expect, it } from 'vitest';
import { AttendeeStatus, RecurrenceRange } from '@/config';
import { refuseOutdatedAnswer, type SentAnswer } from './asked-anew';

/**
 * Taken from the signature, so the cases follow the function when it asks for more fields.
 */
type Newest = NonNullable<Parameters<typeof refuseOutdatedAnswer>[1]>;

const { ACCEPTED, DECLINED, NEEDS_ACTION } = AttendeeStatus;
const { ALL, ONE } = RecurrenceRange;
const recurrenceID = '2024-03-06T09:00:00Z';
/**
 * What the person saw. The start equals recurrenceID, as for an occurrence still in its usual
 * place.
 */
const hours = { from: '2024-03-06T09:00:00Z', to: '2024-03-06T10:00:00Z' };
const nextDay = { from: '2024-03-07T09:00:00Z', to: '2024-03-07T10:00:00Z' };

it.each<[string, SentAnswer['input'], Omit<Newest, 'recurrenceID' | 'isOrganizer'>, string | undefined]>([
  ['the first one', { status: ACCEPTED }, { ...nextDay, status: NEEDS_ACTION }, 'moved'],
  [
    'a changed one, when only the day is another',
    { status: DECLINED },
    { ...nextDay, status: ACCEPTED },
    'moved',
  ],
  ['one that has arrived before', { status: ACCEPTED }, { ...nextDay, status: ACCEPTED }, undefined],
  [
    'one to the same hours, written for another zone',
    { status: DECLINED },
    { from: '2024-03-06T12:00:00+03:00', to: '2024-03-06T13:00:00+03:00', status: ACCEPTED },
    undefined,
  ],
  [
    'to a time that its series has lost',
    { status: ACCEPTED, recurrenceID },
    { ...nextDay, status: NEEDS_ACTION },
    'not found',
  ],
])('knows an answer to hours that nobody has seen: %s', (_name, input, now, refusal) => {
  // The newest state has no recurrenceID here, so an input that names one is refused as not found
  // before any hours are compared.
  const judge = () =>
    refuseOutdatedAnswer({ input, hours }, { isOrganizer: false, recurrenceID: null, ...now });
  if (refusal) expect(judge).toThrow(refusal);
  else expect(judge).not.toThrow();
});

// With usual at 6 March 09:00, the seen start matches it and the newest start, 7 March, does not:
// true. With usual on 7 March too, the whole series has moved: false.
it.each<[string, SentAnswer['input'], string, boolean]>([
  ['without the time that was moved by itself', { recurrenceID }, recurrenceID, true],
  ['also when all times were chosen', { recurrenceID, recurrenceRange: ALL }, recurrenceID, true],
  ['unless it was for that time alone', { recurrenceID, recurrenceRange: ONE }, recurrenceID, false],
  ['unless that has gone there with the series', { recurrenceID }, nextDay.from, false],
])('lets an answer hold for the rest of a series %s', (_name, input, usual, expected) => {
  const newest = { ...nextDay, status: NEEDS_ACTION, recurrenceID: usual, isOrganizer: false };
  const judge = () => refuseOutdatedAnswer({ input: { ...input, status: ACCEPTED }, hours }, newest);
  expect(judge).toThrow(expect.objectContaining({ holdsForSeries: expected }));
});
