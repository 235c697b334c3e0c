/*
 * Keeps the vacation dates, the salary and the open flag in one global state, first filled from
 * the address when the module loads. Components read it through selectors and change it through
 * the actions or the year reset. A subscription mirrors the open flag to a class on the body, so
 * styles outside the calculator can follow it.
 */
import { DEFAULT_SALARY, VACATION_CALC } from '@/config/constants';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { createGlobalState, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';
import { getSearchParams, OpenActionName } from '@/navigation';
import { getDefaultVacationInterval, getIntervalFromParams } from './vacation-interval';

/**
 * The end is a required key that may hold undefined: spreading new dates then overwrites an old
 * end instead of leaving it out.
 */
export interface VacationDates {
  vacationStart: CalendarDate;
  /** The last day; none while only the first is chosen. */
  vacationEnd: CalendarDate | undefined;
}

interface VacationState extends VacationDates {
  isVacationCalculationOpen: boolean;
  /** Rubles a month. */
  salary: number;
}

export function readVacationState(params = getSearchParams()): VacationState {
  const { from, to } = getIntervalFromParams(params);
  // No parameter gives NaN and an empty one gives 0; these, like negative or infinite values, end
  // up as the default salary.
  const salary = Number(params.salary);
  return {
    isVacationCalculationOpen: VACATION_CALC && params.action === OpenActionName.openVacationCalculation,
    salary: Number.isFinite(salary) && salary > 0 ? salary : DEFAULT_SALARY,
    vacationStart: from,
    vacationEnd: to,
  };
}

export const vacationStore = createGlobalState<VacationState>('calendar/vacation', readVacationState());

function markBody({ isVacationCalculationOpen }: VacationState): void {
  document.body.classList.toggle('vacation-calc-open', isVacationCalculationOpen);
}
// A link may have opened the calculation already, so the class is set once at load and not only on
// later changes.
markBody(vacationStore.get());
vacationStore.subscribe(markBody);

const defineAction = defineActionsOf(vacationStore);
/**
 * Without `dates` the spread adds no keys, and the update carries the open flag alone.
 */
export const setVacationCalculationIsOpen = defineAction(
  'setVacationCalculationIsOpen',
  (
    _,
    { isVacationCalculationOpen, dates }: { isVacationCalculationOpen: boolean; dates?: VacationDates },
  ) => ({ isVacationCalculationOpen, ...dates }),
);
export const setSalary = defineAction('setSalary', (_, payload: { salary: number }) => payload);

export const vacationOpenSelector = createGlobalStateSelector(
  vacationStore,
  (state) => state.isVacationCalculationOpen,
);

export const vacationDatesSelector = createGlobalStateSelector(
  vacationStore,
  ({ vacationStart, vacationEnd }) => ({
    vacationStart,
    vacationEnd,
  }),
);

export const vacationSalarySelector = createGlobalStateSelector(
  vacationStore,
  ({ vacationStart, vacationEnd, salary }) => ({ vacationStart, vacationEnd, salary }),
);

export const vacationStateSelector = createGlobalStateSelector(
  vacationStore,
  (state): VacationState => ({ ...state }),
);

/** The store takes its dates from the first address, which may have been that of another year. */
export function resetVacationToYear(day: CalendarDate): void {
  // A range that starts in the same year is left as the user chose it. For another year it is
  // replaced by the default one from the given day; the update names neither the salary nor the
  // open flag.
  if (readDay(vacationStore.get().vacationStart).year === readDay(day).year) return;
  const { from, to } = getDefaultVacationInterval(day);
  vacationStore.set(() => ({ vacationStart: from, vacationEnd: to }));
}
