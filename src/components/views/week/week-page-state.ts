import { getToday } from '@/config/user-time';
import type { CalendarDate } from '@/foundation/dates';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';

const NAME = 'calendar/weekPageState';

interface WeekPageState {
  firstDayOnGrid: CalendarDate;
  isCurrentDayInViewport: boolean;
  /** Where the grid was when the user last left it. */
  verticalScrollPosition: number | undefined;
}

export const weekPageState = createGlobalState<WeekPageState>(NAME, {
  firstDayOnGrid: getToday(),
  isCurrentDayInViewport: false,
  verticalScrollPosition: undefined,
});

export const setFirstDayOnGrid = createGlobalAction(
  `${NAME}/setFirstDayOnGrid`,
  (firstDayOnGrid: CalendarDate) => ({
    firstDayOnGrid,
  }),
);

export const setIsCurrentDayInViewport = createGlobalAction(
  `${NAME}/setIsCurrentDayInViewport`,
  (isCurrentDayInViewport: boolean) => ({ isCurrentDayInViewport }),
);

export const setVerticalScrollPosition = createGlobalAction(
  `${NAME}/setVerticalScrollPosition`,
  (verticalScrollPosition: number) => ({ verticalScrollPosition }),
);

weekPageState.on(setFirstDayOnGrid.fulfilled, ({ payload }) => weekPageState.set(() => payload));
weekPageState.on(setIsCurrentDayInViewport.fulfilled, ({ payload }) => weekPageState.set(() => payload));
weekPageState.on(setVerticalScrollPosition.fulfilled, ({ payload }) => weekPageState.set(() => payload));

export const selectFirstDayOnGrid = createGlobalStateSelector(weekPageState, (state) => state.firstDayOnGrid);
export const selectIsCurrentDayInViewport = createGlobalStateSelector(
  weekPageState,
  (state) => state.isCurrentDayInViewport,
);
