import { type EventFormState, toStoredRange } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';
import { selectUserTimezone } from '@/ui/state';
import { keepHours } from '../keep-hours';
import { type CreateAddress, readCreateAddress } from './read-create-address';

/**
 * The account's zone may change under an open form, and a fresh web view may hear of it only now. The hours stay. A start
 * that the address does not name moves to the next hour of the right clock, unless the user has chosen another or agreed
 * to this one by saving it.
 */
export function useStartInUserZone({ search, payload, draftUid }: CreateAddress): void {
  const { openEvent, submitBlocks } = useEventFormState();

  useChangeGlobalStateSelector(selectUserTimezone, ({ prevValue = '' }) => {
    const { from, to } = toStoredRange(payload);
    const proposed = toStoredRange(readCreateAddress(search).payload);
    const isAgreed = draftUid || submitBlocks.saving || openEvent.getShown().unansweredAttempts;
    const isProposed = (state: EventFormState) => !isAgreed && +state.from === +from && +state.to === +to;
    openEvent.restate((state) => ({
      ...keepHours(state, undefined, prevValue),
      ...(isProposed(state) && proposed),
    }));
  });
}
