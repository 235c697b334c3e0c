import { createGlobalState, defineActionsOf } from '@/foundation/state';

interface DayPageState {
  /** Where the grid was when the user last left it. */
  verticalScrollPosition: number | undefined;
  /** By whose clock the grid stood there. */
  timezone: string | undefined;
}

export const dayPageState = createGlobalState<DayPageState>('calendar/dayPageState', {
  verticalScrollPosition: undefined,
  timezone: undefined,
});

export const setVerticalScrollPosition = defineActionsOf(dayPageState)(
  'setVerticalScrollPosition',
  (_, verticalScrollPosition: number) => ({ verticalScrollPosition }),
);
