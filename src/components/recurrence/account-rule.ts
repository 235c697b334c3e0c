import { differenceInCalendarDays } from 'date-fns';
import { getUserTimezone } from '@/config/user-time';
import { MS_IN_DAY, moveRule, shiftToTimezone, startOfDayLocal, turnRule } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { toUserZoneIfEnabled } from '@/ui/view-state';
import type { FormRecurrence } from './form-recurrence';
import { messages } from './messages';
import { nameDay } from './name-day';

/*
 * A rule names its days by the clocks of the account, and the form shows those of the device: Tuesday, 18:00, in New York
 * is already Wednesday in Moscow.
 */

interface RepeatedStart {
  recurrence: FormRecurrence;
  /** As the form shows it. */
  start: Date;
  fullDay: boolean;
}

/** By so many days the account is ahead of what the form shows. */
export function getDaysAhead({ start, fullDay }: Omit<RepeatedStart, 'recurrence'>): number {
  const timezone = getUserTimezone();
  if (fullDay || !timezone) return 0;
  return differenceInCalendarDays(shiftToTimezone(toUserZoneIfEnabled(start), timezone), start);
}

/** As the server counts it; nothing when no rule says those days. */
export function toAccountRule({ recurrence, start, fullDay }: RepeatedStart): FormRecurrence | undefined {
  const days = getDaysAhead({ start, fullDay });
  const named = nameDay(recurrence, start);
  return days ? turnRule(named, days) : named;
}

/** As the form shows it. */
export function toShownRule({ recurrence, start, fullDay }: RepeatedStart): FormRecurrence {
  const days = getDaysAhead({ start, fullDay });
  const day = startOfDayLocal(start).getTime();
  const turned = days ? turnRule(recurrence, -days) : recurrence;
  return nameDay(turned ?? moveRule(recurrence, day + days * MS_IN_DAY, day), start);
}

/** "Each 30th", by the clock of another zone: on the 31st or the first, which no rule says. */
export class UnsaidRuleError extends Error {}

/** For the error texts of a save. */
export const getRuleErrorData = (error: unknown) =>
  error instanceof UnsaidRuleError
    ? { errorText: formatMessage(messages.unsaid), allowRetry: false }
    : undefined;
