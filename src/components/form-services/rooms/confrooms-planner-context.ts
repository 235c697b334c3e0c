/*
 * Opens and closes the room planner of the event form and reports both to the statistics. The open
 * flag lives in whichever provider surrounds the form; the hook joins it with the form's mode and
 * its free/busy button. Where the calendar's own planner is switched off, both functions do
 * nothing.
 */
import { createContext, useContext } from 'react';
import { CONFROOMS_USING_CALENDAR_FORM } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import { useEventFormState } from '../form-context';
import { sendCloseMeetingForm, sendOpenMeetingForm } from './meeting-form-statistics';

export interface ConfroomsPlannerValue {
  /** There is a form on the screen whose rooms are to be checked. */
  isFormShown: boolean;
  isConfroomsPlannerOpened: boolean;
  setIsConfroomsPlannerOpened: (isOpened: boolean) => void;
}

/**
 * Outside a provider the planner reads as closed, and attempts to open it change nothing in the
 * context.
 */
export const ConfroomsPlannerContext = createContext<ConfroomsPlannerValue>({
  isFormShown: false,
  isConfroomsPlannerOpened: false,
  setIsConfroomsPlannerOpened: noop,
});

export function useConfroomsPlanner() {
  const { isConfroomsPlannerOpened, setIsConfroomsPlannerOpened } = useContext(ConfroomsPlannerContext);
  const { mode, setIsShowFreeBusyButton } = useEventFormState();

  const openConfroomsPlanner = useLatestCallback(() => {
    if (!CONFROOMS_USING_CALENDAR_FORM) return;
    setIsConfroomsPlannerOpened(true);
    setIsShowFreeBusyButton(true);
    // A form without a mode is reported as an edit.
    sendOpenMeetingForm(mode ?? 'edit');
  });
  const closeConfroomsPlanner = useLatestCallback(() => {
    if (!CONFROOMS_USING_CALENDAR_FORM) return;
    setIsConfroomsPlannerOpened(false);
    // The constant still holds the value of the last render, so the setter above does not affect
    // this test. Closing a planner that was not open sends no event.
    if (isConfroomsPlannerOpened) sendCloseMeetingForm(mode ?? 'edit');
  });

  return { isConfroomsPlannerOpened, openConfroomsPlanner, closeConfroomsPlanner };
}
