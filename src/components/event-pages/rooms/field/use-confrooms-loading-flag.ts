import { useIsOffline } from '@/client/network';
import { useGlobalState } from '@/foundation/state/react';
import { useDelayedTrue } from '@/ui/screen';
import { confroomsState } from '@/ui/state';

const CONFROOMS_LOADING_FLAG_DELAY_MS = 2000;
const ANSWER_DUE_MS = 5000;

/** The service has not said yet whether there are rooms at all, but may any moment. */
export function useIsAnswerDue(isAsking: boolean): boolean {
  const isLate = useDelayedTrue(isAsking, ANSWER_DUE_MS);
  const isOffline = useIsOffline();
  return isAsking && !isLate && !isOffline;
}

/** A quick check of rooms that are shown already does not make them blink. */
export function useConfroomsLoadingFlag(): boolean {
  const [state] = useGlobalState(confroomsState);
  const { isConfroomOverlapsLoading, confroomOverlaps = {} } = state;
  const isSlow = useDelayedTrue(
    isConfroomOverlapsLoading || state.isRecurrenceDatesLoading,
    CONFROOMS_LOADING_FLAG_DELAY_MS,
  );
  const isFirstCheck = isConfroomOverlapsLoading && Object.keys(confroomOverlaps).length === 0;
  return state.isConfroomsEnabledLoading || state.isConfroomsLoading || isFirstCheck || isSlow;
}
