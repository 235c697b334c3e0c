import { type EventFormState, toStoredRange } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import { type CreateAddress, readCreateAddress } from './read-create-address';

/**
 * A fresh web view may hear of the user's zone only after its form has opened. A start that the address does not name
 * then moves to the next hour of the right clock, unless the user has chosen another.
 */
export function useStartInUserZone({ search, payload, draftUid }: CreateAddress): void {
  const { openEvent } = useEventFormState();

  useChangeGlobalStateSelector(selectUserTimezone, () => {
    if (draftUid) return;
    const { from, to } = toStoredRange(payload);
    const proposed = toStoredRange(readCreateAddress(search).payload);
    const move = (state: EventFormState) =>
      +state.from === +from && +state.to === +to ? { ...state, ...proposed } : state;
    openEvent.restate(move);
  });
}
