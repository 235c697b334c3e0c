import { expect, it } from 'vitest';
import { getDefaultEventFormState } from '@/components/form-model';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { buildCreateEventInput } from './build-create-event-input';

it.each([
  ['ends before it begins', '2027-03-18T12:00:00Z', undefined],
  ['ends on its first day', '2027-03-20T02:00:00Z', expect.objectContaining({ freq: 'DAILY' })],
])('of a series that %s, its first time is left at least', (_name, until, recurrence) => {
  const state = {
    ...getDefaultEventFormState(),
    from: new Date(2027, 2, 20, 10),
    to: new Date(2027, 2, 20, 11),
    recurrence: withRecurrenceDefaults({ freq: 'DAILY', until }),
  };
  expect(buildCreateEventInput(state, undefined).recurrence).toEqual(recurrence);
});
