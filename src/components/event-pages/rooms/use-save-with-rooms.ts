import { useEffect, useRef, useState } from 'react';
import { useIsOnline } from '@/client/network';
import { useStopAtInput } from '@/components/event-form';
import { useConfroomsFormError, useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import { noop } from '@/foundation/functions';
import { useGlobalState, useLatestCallback } from '@/foundation/state/react';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { useModalManager } from '@/ui/modals';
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
 * awaited: that gives it its reminders. The page may end meanwhile: what `keep` writes down counts until the promise settles
 * that it gets.
 */
export function useSaveWithRooms(
  save: () => void,
  keep: (whenChecked: () => Promise<void>) => void,
  isCalendarAwaited = false,
) {
  const [state] = useGlobalState(confroomsState);
  const form = useEventFormState();
  const [isSaveDue, setIsSaveDue] = useState(false);
  const [isAskingAgain, setIsAskingAgain] = useState(false);
  // Only the service knows the rooms of a saved event: the calendar's answers may be older than the last booking.
  const mayHaveRooms = form.mode === 'edit' || Boolean(form.currentFormState.confrooms?.length);
  // Where rooms are only shown, no answer could stop the save.
  const areRoomsAwaited =
    mayHaveRooms && state.isFormEditable && (state.isConfroomsEnabledLoading || state.isConfroomsLoading);
  const isAsking = useIsOnline() && (areRoomsAwaited || isCalendarAwaited);
  const isCheckDue = !useDelayedTrue(isAsking && isSaveDue, LONGEST_WAIT_MS) && isAsking;
  const isRunning =
    state.isConfroomOverlapsLoading || state.isRecurrenceDatesLoading || isCheckDue || isAskingAgain;
  const isCheckNeeded = !useCanSaveUnchecked() && isRoomCheckNeeded(form);
  const isChecking = isRunning && isCheckNeeded;
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const roomsError = useConfroomsFormError()?.error;
  // Whoever goes back to choose rooms is not done yet.
  if (isSaveDue && isConfroomsPlannerOpened) setIsSaveDue(false);
  useStopAtInput(isSaveDue, () => setIsSaveDue(false));
  // Who is asked whether to leave without saving may do so, and the web view ends with the answer. The page asks, or the phone.
  const isAsked = Boolean(useModalManager()?.activePopoutType);
  useEffect(() => {
    if (isAsked) setIsSaveDue(false);
  }, [isAsked]);
  useBridgeSubscription(BRIDGE_IN_EVENTS.BackPressed, () => setIsSaveDue(false));

  const endCheck = useRef(noop);
  // By then the save itself is kept, or there is none.
  useEffect(() => (isSaveDue ? () => endCheck.current() : undefined), [isSaveDue]);
  const whenChecked = () =>
    new Promise<void>((resolve) => {
      endCheck.current();
      endCheck.current = resolve;
    });

  const finish = useLatestCallback(() => {
    setIsSaveDue(false);
    if (!roomsError) save();
  });
  useEffect(() => {
    if (!isSaveDue || isChecking) return;
    const timer = setTimeout(finish, ANSWER_SETTLES_MS);
    return () => clearTimeout(timer);
  }, [isSaveDue, isChecking, finish]);

  const handleSave = () => {
    // Somebody else may have taken a room since the last check.
    const isToAskAgain = state.isFormEditable && state.confrooms !== undefined && isCheckNeeded;
    const isWaiting = isChecking || isToAskAgain;
    if (!isWaiting) save();
    setIsSaveDue(isWaiting);
    if (isToAskAgain) {
      setIsAskingAgain(true);
      void checkRoomsAgain()
        .catch(noop)
        .finally(() => setIsAskingAgain(false));
    }
    if (isWaiting && form.isValid) keep(whenChecked);
  };
  return { roomsError, isSaveDue, handleSave };
}
