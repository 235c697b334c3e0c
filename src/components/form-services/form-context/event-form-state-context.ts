import { createContext, useContext } from 'react';
import {
  type EventFormState,
  getDefaultEventFormState,
  OpenEvent,
  type SetEventFormState,
} from '@/components/form-model';
import { noop } from '@/foundation/functions';
import {
  createFlagSetters,
  type FormFlagSetters,
  type FormFlags,
  INITIAL_FORM_FLAGS,
  type SubmitBlock,
} from './form-flags';

export interface EventFormStateValue extends FormFlags, FormFlagSetters {
  /** Owns the event. Ask it where the last key counts: the two states below follow typing after a pause. */
  openEvent: OpenEvent;
  /** As if the page had been left and come back to: the person does without what they have not saved. */
  reopen: () => void;
  /** The event without what the person has changed. */
  initialFormState: EventFormState;
  /** Takes a newer copy, under what the person has changed. */
  setInitialFormState: SetEventFormState;
  currentFormState: EventFormState;
  setCurrentFormState: SetEventFormState;
  resetFormState: () => void;
  isValid: boolean;
  /** The save button is off: the form is invalid or something blocks it. */
  isDisabled: boolean;
  /** Marks a save as running. */
  setIsDisabled: (isDisabled: boolean) => void;
  setSubmitBlock: (block: SubmitBlock, isOn: boolean) => void;
  isChanged: boolean;
  /** Clears the flags and leaves the two states. */
  reset: () => void;
  newEventMeasuredRef: (element: HTMLElement | null) => void;
}

function createValueWithoutForm(): EventFormStateValue {
  const blank = getDefaultEventFormState();
  return {
    ...INITIAL_FORM_FLAGS,
    ...createFlagSetters(noop),
    mode: 'create',
    openEvent: new OpenEvent(blank),
    reopen: noop,
    initialFormState: blank,
    setInitialFormState: noop,
    currentFormState: blank,
    setCurrentFormState: noop,
    resetFormState: noop,
    isValid: true,
    isDisabled: false,
    setIsDisabled: noop,
    setSubmitBlock: noop,
    isChanged: false,
    reset: noop,
    newEventMeasuredRef: noop,
  };
}

export const EventFormStateContext = createContext(createValueWithoutForm());

export function useEventFormState(): EventFormStateValue {
  return useContext(EventFormStateContext);
}

export function useEditModeEventUid({
  currentFormState,
  mode,
}: Pick<EventFormStateValue, 'currentFormState' | 'mode'>): string | undefined {
  return mode === 'edit' ? currentFormState.uid : undefined;
}
