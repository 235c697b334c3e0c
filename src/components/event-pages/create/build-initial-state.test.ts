/*
 * Checks how a draft is laid over what the address and the calendar give: whose reminders count,
 * and on which day a series ends when the device's zone differs from the draft's. The drafts go
 * through JSON, so their dates arrive as strings, which buildInitialState turns back into Date
 * objects.
 */
import { expect, it, vi } from 'vitest';
import type { DetailedCalendar } from '@/client/models';
import { getDefaultEventFormState } from '@/components/form-model';
import { buildInitialState } from './build-initial-state';
import { readCreateAddress } from './read-create-address';

it('gives a new event the reminders of the calendar in use, but not a draft that has none', () => {
  const reminders = [{ type: 'push', interval: 600 }];
  const calendar = { ...getDefaultEventFormState().calendar, uid: 'HOME', reminders } as DetailedCalendar;
  const times = { from: '2027-03-18T10:00:00', to: '2027-03-18T11:00:00' };
  // JSON drops undefined members, so this draft has no reminders key to override the calendar's.
  // Only the explicit undefined in buildInitialState clears them.
  const draft = JSON.parse(JSON.stringify({ ...getDefaultEventFormState(), ...times }));
  const address = readCreateAddress('?draftUid=one');
  expect(buildInitialState(address, calendar, undefined).eventFormState?.reminders).toEqual(reminders);
  expect(buildInitialState(address, calendar, draft).eventFormState?.reminders).toBeUndefined();
});

it('ends the series of a draft on the same day after a flight', () => {
  vi.stubEnv('TZ', 'America/Los_Angeles');
  const morning = { from: '2027-03-18T08:00:00', to: '2027-03-18T09:00:00', timezone: 'Europe/Moscow' };
  // 05:00 UTC is 08:00 on the 20th in Moscow, but 22:00 on the 19th in Los Angeles. Read by the
  // device's clock alone, the series would lose its last day.
  const recurrence = { freq: 'DAILY', until: '2027-03-20T05:00:00.000Z' };
  const draft = JSON.parse(JSON.stringify({ ...getDefaultEventFormState(), ...morning, recurrence }));
  const { eventFormState } = buildInitialState(readCreateAddress('?draftUid=one'), undefined, draft);
  expect(eventFormState).toMatchObject({
    from: new Date(2027, 2, 18, 8),
    recurrence: { until: new Date(2027, 2, 20, 8).toISOString() },
  });
  vi.unstubAllEnvs();
});
