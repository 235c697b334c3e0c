import { createGlobalState, createGlobalStateSelector } from '@/foundation/state';

interface GridEventsFiltersState {
  activeFilters: readonly string[] | undefined;
  isLoading: boolean;
}

/** Filters cannot be switched on in the touch app: it only reports them in a statistic. */
export const gridEventsFiltersState = createGlobalState<GridEventsFiltersState>(
  'calendar/gridEventsFiltersState',
  { activeFilters: undefined, isLoading: false },
);

export const selectActiveGridFilters = createGlobalStateSelector(
  gridEventsFiltersState,
  (state) => state.activeFilters,
);
