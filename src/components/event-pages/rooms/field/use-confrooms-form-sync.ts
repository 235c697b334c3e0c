import { isEqual } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { flagError, useEventFormState } from '@/components/form-services';
import { EventFormError } from '@/config';
import { useGlobalState } from '@/foundation/state/react';
import { confroomsState, selectBusyConfrooms } from '@/ui/state';
import { getFormInstants } from '../form-instants';
import { isRoomCheckNeeded } from '../is-room-check-needed';
import { resetConfrooms, setConfroomsEventFrom } from '../store/confrooms-actions';

/** Brings the chosen rooms, and what is wrong with them, into the form. */
export function useConfroomsFormSync(): void {
  const form = useEventFormState();
  const { currentFormState: current } = form;
  const { openEvent, setCurrentFormState, setInitialFormState, setErrors } = form;
  const [
    {
      confrooms,
      initialConfrooms,
      isFormEditable,
      isConfroomOverlapsLoadingError,
      isRecurrenceDatesLoadingError,
    },
  ] = useGlobalState(confroomsState);

  // First: what others have booked since is no change of the person's.
  useEffect(() => {
    if (!initialConfrooms) return;
    setInitialFormState((state) => ({ ...state, confrooms: Object.keys(initialConfrooms) }));
  }, [initialConfrooms, setInitialFormState]);
  useEffect(() => {
    // Only an empty list gives the booked rooms back; no list at all leaves them as they are.
    const chosen = confrooms ? Object.keys(confrooms) : initialConfrooms && [];
    if (!isEqual(current.confrooms, chosen))
      setCurrentFormState((state) => ({ ...state, confrooms: chosen }));
  }, [confrooms, initialConfrooms, current.confrooms, setCurrentFormState]);

  const fromMs = getFormInstants(current).from.getTime();
  useEffect(() => void setConfroomsEventFrom(new Date(fromMs)), [fromMs]);

  const isCheckMissing = isConfroomOverlapsLoadingError || isRecurrenceDatesLoadingError;
  const hasProblem = Boolean(selectBusyConfrooms()?.length) || (isCheckMissing && isRoomCheckNeeded(form));
  useEffect(() => {
    // Where rooms are only shown, nobody could take the cause away.
    if (!hasProblem || !isFormEditable) return;
    setErrors(flagError(EventFormError.CONFROOMS_ERROR, true));
    return () => setErrors(flagError(EventFormError.CONFROOMS_ERROR, false));
  }, [hasProblem, isFormEditable, setErrors]);

  // Another event starts without rooms.
  const { uid } = current;
  const lastUid = useRef(uid);
  useEffect(() => {
    if (uid !== lastUid.current && uid !== openEvent.splitUid) void resetConfrooms();
    lastUid.current = uid;
  }, [uid, openEvent]);
}
