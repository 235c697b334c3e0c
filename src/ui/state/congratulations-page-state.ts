import { createGlobalAction, createGlobalState } from '@/foundation/state';
import type { CongratulationType } from '@/navigation';

const TOOLTIP_SHOWN_MS = 5000;

export type CongratulationTextLength = 'short' | 'middle' | 'long';

interface CongratulationsPageState {
  tooltipVisible: boolean;
  /** The page's configuration follows from it. */
  kind: CongratulationType;
  userName: string | undefined;
  wishText: string | undefined;
  /** In the order in which they were chosen. */
  selectedChips: readonly string[];
  length: CongratulationTextLength;
  loading: boolean;
  response: string | undefined;
}

export const CONGRATULATIONS_INITIAL_STATE: CongratulationsPageState = {
  tooltipVisible: false,
  kind: 'default',
  userName: undefined,
  wishText: undefined,
  selectedChips: [],
  length: 'middle',
  loading: false,
  response: undefined,
};

export const congratulationsPageState = createGlobalState(
  'calendar/congratulationsPageState',
  CONGRATULATIONS_INITIAL_STATE,
);

/** Shows or hides the hint of the greeting page; without an argument, the other way than it is now. */
export const toggleTooltip = createGlobalAction(
  `${congratulationsPageState.name}/toggleTooltip`,
  (state: boolean | undefined) => ({ state }),
);

let hideTimer: ReturnType<typeof setTimeout> | undefined;

congratulationsPageState.on(toggleTooltip.fulfilled, ({ payload }) => {
  const tooltipVisible = payload.state ?? !congratulationsPageState.get().tooltipVisible;
  congratulationsPageState.set(() => ({ tooltipVisible }));
  clearTimeout(hideTimer);
  // Not the other way round: a new visit may have hidden it already.
  if (tooltipVisible) hideTimer = setTimeout(() => void toggleTooltip(false), TOOLTIP_SHOWN_MS);
});
