/*
 * Shows either the row of rooms or a prompt offering a room or a place, and opens the picker that
 * the user books with. The same two pickers also serve a pending open left in the shared state: an
 * effect notices it, closes the one, opens the other and then consumes it. While mounted, it also
 * tells the rooms' store whether the form may be edited.
 */
import { useEffect } from 'react';
import { PlannerVersion, selectPendingPlannerOpen, usePlannerSwitch } from '@/client/user';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { Icon24Door } from '@/kit/icons';
import { useModalManager } from '@/ui/modals';
import { useCreateConfroomBooking } from '../intranet/use-confroom-booking';
import { messages } from '../messages';
import { consumePendingOpen, setConfroomsIsFormEditable } from '../store/confrooms-actions';
import { ConfroomsFormFieldController } from './confrooms-form-field-controller';
import { Prompt } from './prompts';
import type { VariantProps } from './variant-props';

function useConfroomsFormEditable(isEditable: boolean): void {
  useEffect(() => {
    void setConfroomsIsFormEditable(isEditable);
    // Runs on unmount and before each new value, so the store does not go on treating a form that
    // is gone as editable.
    return () => void setConfroomsIsFormEditable(false);
  }, [isEditable]);
}

/** Opens the planner or the intranet, whichever the user books with; also right after a switch between them. */
function useConfroomsPicker(): () => void {
  const { currentFormState } = useEventFormState();
  const { openConfroomsPlanner, closeConfroomsPlanner } = useConfroomsPlanner();
  const { activePlanner, isSwitchAvailable } = usePlannerSwitch(currentFormState.eventSource);
  const openIntranet = useCreateConfroomBooking(currentFormState);
  const modals = useModalManager();

  const pendingOpen = useGlobalStateSelector(selectPendingPlannerOpen);
  // Reads the pickers and the form state of the last render, though the effect below does not list
  // them as dependencies.
  const follow = useLatestCallback((target: PlannerVersion) => {
    if (target === PlannerVersion.NEW) {
      // The intranet's form is itself a modal, so it has to go before the planner opens.
      modals?.closeActiveModal();
      openConfroomsPlanner();
    } else {
      closeConfroomsPlanner();
      openIntranet();
    }
    // Comes after the opening, so that the same request is not followed again on a later mount.
    void consumePendingOpen();
  });
  useEffect(() => {
    if (pendingOpen) follow(pendingOpen);
  }, [pendingOpen, follow]);

  // The intranet needs both conditions: where no switch is available the planner opens, even if
  // the active version is OLD.
  return isSwitchAvailable && activePlanner === PlannerVersion.OLD ? openIntranet : openConfroomsPlanner;
}

export function LocationWithConfroomsPlanner({
  isConfroomFieldVisible,
  isEditable,
  onFieldClick,
  onLocationClick,
}: VariantProps & { isEditable: boolean }) {
  // The hook is called in any case; with the setting off it reports the form as not editable.
  useConfroomsFormEditable(CONFROOMS_USING_CALENDAR_FORM && isEditable);
  const openConfroomsPicker = useConfroomsPicker();

  if (isConfroomFieldVisible) return <ConfroomsFormFieldController onOpen={openConfroomsPicker} />;
  return (
    <Prompt
      icon={<Icon24Door />}
      testId={EVENT_FORM_TEST_IDS.LOCATION_WITH_CONFROOM}
      first={{
        message: messages.confroom,
        testId: EVENT_FORM_TEST_IDS.LOCATION_WITH_CONFROOM_LINK,
        onClick: openConfroomsPicker,
      }}
      second={{ message: messages.place, onClick: onLocationClick }}
      onClick={onFieldClick}
    />
  );
}
