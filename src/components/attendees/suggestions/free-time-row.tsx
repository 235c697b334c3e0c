/*
 * Decides whether the event form offers other times, and turns a chosen slot into a change of the
 * form. The suggestions, the busy count and the flag that shows them come from the attendees'
 * store, the limit on attendees from the form's own state. The drawing is left to a component that
 * is imported on demand.
 */
import { memo } from 'react';
import type { EventFormMode, SetEventFormState } from '@/components/form-model';
import { useEventFormRadars, useEventFormState } from '@/components/form-services';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { lazyComponent } from '@/shell/lazy';
import {
  selectAttendeeSuggests,
  selectIsSuggestsShown,
  selectVisibleBusyCount,
} from '../store/attendees-state';

const TimeSuggests = lazyComponent(async () => (await import('./time-suggests')).TimeSuggests);

interface FreeTimeRowProps {
  mode: EventFormMode;
  isExistFreeBusyButton?: boolean;
  setCurrentFormState: SetEventFormState;
}

/** Offers other times while somebody is busy at the chosen one. */
export const FreeTimeRow = memo(function FreeTimeRow({
  mode,
  isExistFreeBusyButton,
  setCurrentFormState,
}: FreeTimeRowProps) {
  const { isExceededAttendeesLimit } = useEventFormState();
  const { attendeesRadars } = useEventFormRadars(mode);
  const suggests = useGlobalStateSelector(selectAttendeeSuggests);
  const visibleBusyCount = useGlobalStateSelector(selectVisibleBusyCount);
  const isSuggestsShown = useGlobalStateSelector(selectIsSuggestsShown);
  // This return must stay below the hooks, which React needs to run in the same order on each
  // render. With no suggestions the busy warning goes as well, because TimeSuggests draws both.
  if (isExceededAttendeesLimit || !isSuggestsShown || visibleBusyCount === 0 || suggests.length === 0)
    return null;

  // A slot has hours, so choosing one also ends the full-day mode. The update is a function of the
  // latest state, which keeps the other fields as they are.
  return (
    <TimeSuggests
      visibleBusyCount={visibleBusyCount}
      freeTimeSuggests={suggests}
      radars={attendeesRadars}
      isExistFreeBusyButton={isExistFreeBusyButton}
      onSelect={({ from, to }) => setCurrentFormState((state) => ({ ...state, from, to, fullDay: false }))}
    />
  );
});
