/*
 * Keeps the kind by which the mail events page is filtered. The address sets it at the start, a
 * click on a chip toggles it, and the page reads it through the selector.
 */
import { MlEventKind } from '@/config';
import {
  createGlobalAction,
  createGlobalState,
  createGlobalStateSelector,
  defineActionsOf,
} from '@/foundation/state';
import { getVexor } from '@/telemetry/radar';

const NAME = 'calendar/mlPageState';

export const mlPageState = createGlobalState<{ selectedFilter: MlEventKind | undefined }>(NAME, {
  selectedFilter: undefined,
});

/**
 * A missing or unknown ml-filters value matches no kind, which leaves the page unfiltered.
 */
export const initFilter = defineActionsOf(mlPageState)(
  'initFilter',
  (_state, { searchParams }: { searchParams: Readonly<Record<string, string>> }) => ({
    selectedFilter: Object.values(MlEventKind).find((kind) => kind === searchParams['ml-filters']),
  }),
);

export const selectFilter = createGlobalAction(
  `${NAME}/selectFilter`,
  (payload: { type: MlEventKind }) => payload,
);

mlPageState.on(selectFilter.fulfilled, ({ payload: { type } }) => {
  // Has to be read before the state is set: a second click on ORDER finds ORDER here, clears it
  // and is reported as off.
  const isCleared = mlPageState.get().selectedFilter === type;
  mlPageState.set(() => ({ selectedFilter: isCleared ? undefined : type }));
  getVexor().sendToVexor('click_filter', { dwh: { action: isCleared ? 'off' : 'on', name: type } });
});

export const selectSelectedFilter = createGlobalStateSelector(mlPageState, (state) => state.selectedFilter);
