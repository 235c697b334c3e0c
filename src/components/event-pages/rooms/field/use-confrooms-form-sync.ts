import { isEqual, pick } from 'es-toolkit';
import { useEffect, useRef } from 'react';
import { flagError, useEventFormState } from '@/components/services';
import { EventFormError } from '@/config';
import { useGlobalState } from '@/foundation/state/react';
import { confroomsState, selectBusyConfrooms } from '@/ui/state';
import { getFormInstants } from '../form-instants';
import { resetConfrooms, setConfroomsEventFrom } from '../store/confrooms-actions';

const BOOKED_FIELDS = ['from', 'to', 'fullDay', 'recurrence', 'confrooms'] as const;

/** Brings the chosen rooms, and what is wrong with them, into the form. */
export function useConfroomsFormSync(): void {
  const {
    mode,
    currentFormState: current,
    initialFormState: initial,
    setCurrentFormState,
    setInitialFormState,
    setErrors,
  } = useEventFormState();
  const [
    {
      confrooms,
      initialConfrooms,
      isFormEditable,
      isConfroomOverlapsLoadingError,
      isRecurrenceDatesLoadingError,
    },
  ] = useGlobalState(confroomsState);

  useEffect(() => {
    const booked = initialConfrooms && Object.keys(initialConfrooms);
    // Only an empty list gives the booked rooms back; no list at all leaves them as they are.
    const chosen = confrooms ? Object.keys(confrooms) : booked && [];
    if (!isEqual(current.confrooms, chosen))
      setCurrentFormState((state) => ({ ...state, confrooms: chosen }));
    if (booked && !initial.confrooms) setInitialFormState((state) => ({ ...state, confrooms: booked }));
  }, [
    confrooms,
    initialConfrooms,
    current.confrooms,
    initial.confrooms,
    setCurrentFormState,
    setInitialFormState,
  ]);

  const fromMs = getFormInstants(current).from.getTime();
  useEffect(() => void setConfroomsEventFrom(new Date(fromMs)), [fromMs]);

  // A saved event has its rooms already: a new title needs no check of them.
  const isCheckNeeded =
    mode === 'create' || !isEqual(pick(current, BOOKED_FIELDS), pick(initial, BOOKED_FIELDS));
  const isCheckMissing = isConfroomOverlapsLoadingError || isRecurrenceDatesLoadingError;
  const hasProblem = Boolean(selectBusyConfrooms()?.length) || (isCheckNeeded && isCheckMissing);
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
    if (uid !== lastUid.current) void resetConfrooms();
    lastUid.current = uid;
  }, [uid]);
}
