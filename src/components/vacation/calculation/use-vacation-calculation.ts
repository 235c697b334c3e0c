/*
 * Turns the stored salary and dates into the pay figures, button text and event parameters that a
 * view can show as they are. The hook reads one selection of the store and derives the rest at
 * each render, keeping no state of its own. With no end chosen, the vacation is the single start
 * day.
 */
import { countDays } from '@/foundation/dates';
import { formatMessage, pluralize } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { messages } from '../messages';
import { computeVacationPay } from '../pay/vacation-pay';
import { vacationSalarySelector } from '../state/vacation-store';
import type { YearMonth } from '../year-model/year-months';
import { createVacationEventPayload } from './create-vacation-event-payload';

export function useVacationCalculation(yearInfo: readonly YearMonth[]) {
  const {
    salary,
    vacationStart: start,
    vacationEnd: end = start,
  } = useGlobalStateSelector(vacationSalarySelector);
  const { userSalary, ...pay } = computeVacationPay(salary, yearInfo, start, end);
  const daysCount = countDays(start, end) + 1;
  const dayText = pluralize(
    daysCount,
    formatMessage(messages.dayOne),
    formatMessage(messages.dayFew),
    formatMessage(messages.dayMany),
  );

  // For 40 000 and 25 March to 5 April 2026, `diff` is 65 022 + 16 380 - 2 * 40 000 = +1 402, a
  // gain.
  return {
    ...pay,
    salary,
    vacationStart: start,
    /** Against the full salary of every month that the vacation touches. */
    diff: userSalary + pay.vacationPay - salary * pay.countOfMonth,
    planVacationBtnText: ` ${formatMessage(messages.for, { daysCount, dayText })}`,
    vacationEventParams: createVacationEventPayload(start, end),
  };
}
