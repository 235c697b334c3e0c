import { createGlobalState, defineActionsOf } from '@/foundation/state';

interface DayPageState {
  /** Where the grid was when the user last left it. */
  verticalScrollPosition: number | undefined;
}

export const dayPageState = createGlobalState<DayPageState>('calendar/dayPageState', {
  verticalScrollPosition: undefined,
});

export const setVerticalScrollPosition = defineActionsOf(dayPageState)(
  'setVerticalScrollPosition',
  (_, verticalScrollPosition: number) => ({ verticalScrollPosition }),
);
