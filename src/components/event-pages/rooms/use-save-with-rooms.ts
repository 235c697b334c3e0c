import { useEffect, useState } from 'react';
import { useIsOnline } from '@/client/network';
import { useStopAtInput } from '@/components/event-form';
import { useConfroomsFormError, useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import { createOpenPromise } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { useGlobalState, useLatestCallback, useSingleRun } from '@/foundation/state/react';
import { leavings, useModalManager } from '@/ui/modals';
import { useDelayedTrue } from '@/ui/screen';
import { confroomsState } from '@/ui/state';
import { useCanSaveUnchecked } from './can-save-unchecked';
import { isRoomCheckNeeded } from './is-room-check-needed';

/** The answer reaches the form just after the loading has ended, and the dates of a series are checked in turn. */
const ANSWER_SETTLES_MS = 100;

/** From the tap on: on a slow network, whoever took their time over the form would otherwise save it unchecked. */
const LONGEST_WAIT_MS = 10_000;

async function checkRoomsAgain(): Promise<void> {
  const { bookingQueries } = await import('./planner/confrooms-booking-planner');
  await bookingQueries.refetchOverlaps();
}

/**
 * Until it is known whether the rooms are free, a save could book a busy one. A tap meanwhile is not lost: the form
 * is saved after the check, unless that finds something in the way. So it is with a new event whose calendar is still
 * awaited: that gives it its reminders. The page may end meanwhile: what `keep` writes down counts until `checked` settles.
 */
export function useSaveWithRooms(
  save: () => void,
  keep: (checked: Promise<void>) => void,
  isCalendarAwaited = false,
) {
  const [state] = useGlobalState(confroomsState);
  const form = useEventFormState();
  const [isSaveDue, setIsSaveDue] = useState(false);
  const [isAskingAgain, askAgain] = useSingleRun();
  // Only the service knows the rooms of a saved event: the calendar's answers may be older than the last booking.
  const mayHaveRooms = form.mode === 'edit' || Boolean(form.currentFormState.confrooms?.length);
  // Whether there are any is asked on and on, though it may take some seconds until a network counts as lost.
  const isFirstAwaited = state.isConfroomsEnabledLoading && !state.isConfroomsEnabledLoadingError;
  // Where rooms are only shown, no answer could stop the save.
  const areRoomsAwaited =
    mayHaveRooms && state.isFormEditable && (isFirstAwaited || state.isConfroomsLoading);
  const isAsking = useIsOnline() && (areRoomsAwaited || isCalendarAwaited);
  const isCheckDue = !useDelayedTrue(isAsking && isSaveDue, LONGEST_WAIT_MS) && isAsking;
  const isRunning =
    state.isConfroomOverlapsLoading || state.isRecurrenceDatesLoading || isCheckDue || isAskingAgain;
  const isCheckNeeded = !useCanSaveUnchecked() && isRoomCheckNeeded(form);
  const isChecking = isRunning && isCheckNeeded;
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const roomsError = useConfroomsFormError()?.error;
  // Whoever goes back to choose rooms is not done yet, and of what is being deleted nothing is left to save.
  if (isSaveDue && (isConfroomsPlannerOpened || form.submitBlocks.saving)) setIsSaveDue(false);
  useStopAtInput(isSaveDue, () => setIsSaveDue(false));
  useEffect(() => leavings.subscribe(() => setIsSaveDue(false)), []);
  // Who is asked whether to leave without saving may do so, and the web view ends with the answer. For who stays it goes on.
  const isGoingOn = !useModalManager()?.activePopoutType && isSaveDue;

  const keepChecked = useLatestCallback(() => {
    const { promise, resolve } = createOpenPromise();
    if (form.isValid) keep(promise);
    // By then the save itself is kept, or there is none.
    return resolve;
  });
  useEffect(() => (isGoingOn ? keepChecked() : undefined), [isGoingOn, keepChecked]);

  const finish = useLatestCallback(() => {
    setIsSaveDue(false);
    if (!roomsError) save();
  });
  useEffect(() => {
    if (!isGoingOn || isChecking) return;
    const timer = setTimeout(finish, ANSWER_SETTLES_MS);
    return () => clearTimeout(timer);
  }, [isGoingOn, isChecking, finish]);

  const handleSave = () => {
    // Somebody else may have taken a room since the last check.
    const isToAskAgain = state.isFormEditable && state.confrooms !== undefined && isCheckNeeded;
    if (isToAskAgain) askAgain(checkRoomsAgain).catch(noop);
    const isWaiting = isChecking || isToAskAgain;
    setIsSaveDue(isWaiting);
    if (!isWaiting) save();
  };
  return { roomsError, isSaveDue, handleSave };
}
