export { readVacationState, resetVacationToYear, setVacationCalculationIsOpen } from './state/vacation-store';
export { GridYear, SwipeDirection } from './year-grid/grid-year';
export { useYearSelector } from './year-grid/use-year-selector';
export { Weekdays } from './year-grid/weekdays';
