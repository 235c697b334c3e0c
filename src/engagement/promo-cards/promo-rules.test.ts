/*
 * Checks the choice of a promo, the counting of shows and the exclusion between widget and
 * greeting. Records are built relative to the current time, so no clock is faked.
 */
import { expect, it } from 'vitest';
import { MS_IN_HOUR } from '@/foundation/dates';
import { getActivePromos, getPromoEntries } from './promo-config';
import {
  choosePromoToShow,
  createDefaultPromoInfo,
  type PromoInfo,
  updateStoredPromoInfo,
} from './promo-rules';

const promoConfig = ['first', 'second'].map((type) => ({
  type,
  enable: true,
  show_max_count: 2,
  showTimeout: 48 * MS_IN_HOUR,
}));
/**
 * Only the timestamp is moved; the counter stays 0 and the promo stays visible, so these cases
 * test the pauses alone.
 */
const shown = (type: string, hoursAgo: number) => ({
  ...createDefaultPromoInfo(type),
  lastShownTimestamp: Date.now() - hoursAgo * MS_IN_HOUR,
});

it.each<[string, PromoInfo[], string | undefined]>([
  ['nothing was shown', [], 'first'],
  ['any promo was shown within a day', [shown('other', 23)], undefined],
  ['the first is not due yet', [shown('first', 25)], 'second'],
  ['the first is due again', [shown('first', 49)], 'first'],
  ['the first was dismissed', [{ ...createDefaultPromoInfo('first'), isVisible: false }], 'second'],
])('chooses when %s', (_name, storedInfo, type) => {
  // The available types stand in reverse order to prove that the order of the configuration
  // decides.
  const request = { promoConfig, storedInfo, isLoaded: true, availablePromoCollection: ['second', 'first'] };
  expect(choosePromoToShow(request)?.type).toBe(type);
});

it('counts shows up to the limit, and none of a promo that is gone', () => {
  const show = (storedInfo: PromoInfo[], type: string) =>
    updateStoredPromoInfo({ storedInfo, promoConfig, type, action: 'increaseCounter' });
  expect(['first'].reduce(show, [])).toMatchObject([{ shownCounter: 1, isVisible: true }]);
  // With a limit of 2, the second show of 'first' hides it and the third leaves the counter at 2.
  // 'gone' has no entry, so its limit is 0 and it is hidden at once.
  expect(['first', 'gone', 'first', 'first'].reduce(show, [])).toMatchObject([
    { type: 'first', shownCounter: 2, isVisible: false },
    { type: 'gone', shownCounter: 0, isVisible: false },
  ]);
});

it('has the greeting take the place of the widget', () => {
  expect(getActivePromos(getPromoEntries())).toEqual([]);
  const enabled = getPromoEntries().map((entry) => ({ ...entry, enable: true }));
  // Holds only while CONGRATULATIONS_PAGE_ENABLED is on, and the third entry must be filtered out
  // too.
  expect(getActivePromos(enabled).map(({ type }) => type)).toEqual(['congratulations_new_year']);
});
