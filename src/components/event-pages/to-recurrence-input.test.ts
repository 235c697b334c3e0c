/*
 * Checks that `toRecurrenceInput` ends a series with the chosen day as the account's time zone
 * sees it, even when the device is in another zone.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { withRecurrenceDefaults } from '@/components/recurrence';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
});

// In Auckland, 13 hours ahead of UTC in January, 11:00Z on the 11th is midnight of the 12th, a day
// that ends at 10:59:59.999Z.
it.each([
  ['Pacific/Auckland', 'America/Los_Angeles', '2027-01-11T11:00:00.000Z', '2027-01-12T10:59:59.999Z'],
  ['America/Los_Angeles', 'Pacific/Auckland', '2027-01-13T07:00:00.000Z', '2027-01-13T07:59:59.999Z'],
])('a series ends with the chosen day of an account in %s', async (account, device, chosen, end) => {
  vi.stubEnv('TZ', device);
  const page = await loadWithFlags({ 'use-user-timezone-for-event-dates': true }, async () => ({
    ...(await import('./to-recurrence-input')),
    ...(await import('@/config/user-time')),
  }));
  page.setUserTimezone(account);
  const recurrence = withRecurrenceDefaults({ freq: 'DAILY', until: chosen });
  expect(page.toRecurrenceInput({ recurrence, from: new Date(chosen), fullDay: false })?.until).toBe(end);
});
