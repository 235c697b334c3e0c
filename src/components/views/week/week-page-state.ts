/*
 * Keeps the week grid's position outside React, so that the grid, the toast and the navigation
 * handlers can share it without passing props. Actions return just the fields they change, and the
 * selectors let a component follow one field.
 */
import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { createGlobalState, createGlobalStateSelector, defineActionsOf } from '@/foundation/state';

interface WeekPageState {
  firstDayOnGrid: CalendarDate;
  isCurrentDayInViewport: boolean;
  /** Where the grid was when the user last left it. */
  verticalScrollPosition: number | undefined;
  /** By whose clock the grid stood there. */
  timezone: string | undefined;
}

/**
 * Today is read once, when the module loads; midnight passing does not move this first value.
 */
export const weekPageState = createGlobalState<WeekPageState>('calendar/weekPageState', {
  firstDayOnGrid: getToday(),
  isCurrentDayInViewport: false,
  verticalScrollPosition: undefined,
  timezone: undefined,
});

const defineAction = defineActionsOf(weekPageState);
export const setFirstDayOnGrid = defineAction('setFirstDayOnGrid', (_, firstDayOnGrid: CalendarDate) => ({
  firstDayOnGrid,
}));
export const setIsCurrentDayInViewport = defineAction(
  'setIsCurrentDayInViewport',
  (_, isCurrentDayInViewport: boolean) => ({ isCurrentDayInViewport }),
);
/**
 * Position and timezone come in one call, so that a position is not stored beside another clock's
 * timezone.
 */
export const setVerticalScrollPosition = defineAction(
  'setVerticalScrollPosition',
  (_, place: { verticalScrollPosition: number; timezone: string }) => place,
);

export const selectFirstDayOnGrid = createGlobalStateSelector(weekPageState, (state) => state.firstDayOnGrid);
export const selectIsCurrentDayInViewport = createGlobalStateSelector(
  weekPageState,
  (state) => state.isCurrentDayInViewport,
);
