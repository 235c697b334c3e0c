/*
 * Wraps closing the promo in a global action. A choice that cannot be stored ends as a statistic
 * instead of a rejection.
 */
import { createGlobalAction } from '@/foundation/state';
import { sendStorageErrorStat } from '../storage-error-stats';
import { hiddenCalendarsState, publicCalendarsPromoClosed } from './hidden-calendars-state';

export const closePublicCalendarsEmptyStatePromo = createGlobalAction(
  `${hiddenCalendarsState.name}/closePublicCalendarsEmptyStatePromo`,
  () => publicCalendarsPromoClosed.choose(true).catch(sendStorageErrorStat),
);
