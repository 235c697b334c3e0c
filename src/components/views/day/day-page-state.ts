import { createGlobalAction, createGlobalState } from '@/foundation/state';

interface DayPageState {
  /** Where the grid was when the user last left it. */
  verticalScrollPosition: number | undefined;
}

export const dayPageState = createGlobalState<DayPageState>('calendar/dayPageState', {
  verticalScrollPosition: undefined,
});

export const setVerticalScrollPosition = createGlobalAction(
  'calendar/dayPageState/setVerticalScrollPosition',
  (position: number) => position,
);

dayPageState.on(setVerticalScrollPosition.fulfilled, ({ payload }) => {
  dayPageState.set(() => ({ verticalScrollPosition: payload }));
});
