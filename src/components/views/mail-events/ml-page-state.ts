import { MlEventKind } from '@/config';
import { createGlobalAction, createGlobalState, createGlobalStateSelector } from '@/foundation/state';
import { getVexor } from '@/telemetry/radar';

const NAME = 'calendar/mlPageState';

export const mlPageState = createGlobalState<{ selectedFilter: MlEventKind | undefined }>(NAME, {
  selectedFilter: undefined,
});

export const initFilter = createGlobalAction(
  `${NAME}/initFilter`,
  (payload: { searchParams: Readonly<Record<string, string>> }) => payload,
);

export const selectFilter = createGlobalAction(
  `${NAME}/selectFilter`,
  (payload: { type: MlEventKind }) => payload,
);

mlPageState.on(initFilter.fulfilled, ({ payload: { searchParams } }) => {
  const selectedFilter = Object.values(MlEventKind).find((kind) => kind === searchParams['ml-filters']);
  mlPageState.set(() => ({ selectedFilter }));
});

mlPageState.on(selectFilter.fulfilled, ({ payload: { type } }) => {
  const isCleared = mlPageState.get().selectedFilter === type;
  mlPageState.set(() => ({ selectedFilter: isCleared ? undefined : type }));
  getVexor().sendToVexor('click_filter', { dwh: { action: isCleared ? 'off' : 'on', name: type } });
});

export const selectSelectedFilter = createGlobalStateSelector(mlPageState, (state) => state.selectedFilter);
