/*
 * Checks the length of the year list and the column of the current year, loading the module anew
 * for each kind of device.
 */
import { afterEach, expect, it, vi } from 'vitest';
import { loadWithFlags } from '@/config/testing/load-with-flags';

afterEach(() => vi.unstubAllGlobals());

it.each([
  ['begins its row on a phone', false, 0],
  ['stands in the middle of its row on a tablet', true, 1],
])('the current year %s', async (_name, isTablet, column) => {
  const { buildYearList, getYearsPerScreen } = await loadWithFlags(
    { is_tablet: true },
    () => import('./year-list'),
    {
      appConfig: { 'is-pad': isTablet },
    },
  );
  const years = buildYearList(getYearsPerScreen());
  // A phone has 200 + 5 + 200 years, a tablet 201 + 3 + 201, so both come to 405.
  expect([years.length, years.indexOf(new Date().getFullYear()) % getYearsPerScreen()]).toEqual([
    405,
    column,
  ]);
});
