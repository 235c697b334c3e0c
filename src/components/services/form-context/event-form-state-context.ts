import { createContext, type Dispatch, type RefObject, type SetStateAction, useContext } from 'react';
import {
  type EventCreateSource,
  type EventFormMode,
  type EventFormState,
  getDefaultEventFormState,
  type SetEventFormState,
} from '@/components/form-model';
import { type EventFormError, type EventFormFocusField, type EventFormSection, LoadState } from '@/config';
import { noop } from '@/foundation/functions';
import type { EventFormMetrics } from './form-metrics';

export const GridClickPermission = { ALLOW: 0, FORBID: 1 } as const;
export type GridClickPermission = (typeof GridClickPermission)[keyof typeof GridClickPermission];

/** A tap on the grid while a form is open waits for the form's answer. */
export interface ClickOnGrid {
  on: boolean;
  payload?: unknown;
  allowStatus?: GridClickPermission;
}

export type EventFormErrors = Readonly<Partial<Record<EventFormError, boolean>>>;

/** Why a valid form cannot be saved now. Each has its own flag, so that the end of one does not lift another. */
export type SubmitBlock = 'saving' | 'confirmation' | 'upload';

type Setter<T> = Dispatch<SetStateAction<T>>;

export interface EventFormStateValue {
  mode: EventFormMode | null;
  setMode: Setter<EventFormMode | null>;
  initialFormState: EventFormState;
  setInitialFormState: SetEventFormState;
  /** Lags behind typing by a moment; a save or a close brings it up to date first. */
  currentFormState: EventFormState;
  setCurrentFormState: SetEventFormState;
  /** The form's way to end that lag. Data that arrives late calls it, or it would take a field in use for untouched. */
  flushTypingRef: RefObject<(() => void) | null>;
  resetFormState: () => void;
  isValid: boolean;
  /** The save button is off: the form is invalid or something blocks it. */
  isDisabled: boolean;
  /** Marks a save as running. The form sets it; the page clears it when its save ends and the form stays. */
  setIsDisabled: (isDisabled: boolean) => void;
  submitBlocks: Readonly<Partial<Record<SubmitBlock, boolean>>>;
  setSubmitBlock: (block: SubmitBlock, isOn: boolean) => void;
  isChanged: boolean;
  setIsChanged: Setter<boolean>;
  /** Asks the form to save as soon as it is valid. */
  forceSubmit: boolean;
  setForceSubmit: Setter<boolean>;
  source: EventCreateSource | null;
  setSource: Setter<EventCreateSource | null>;
  errors: EventFormErrors;
  setErrors: Setter<EventFormErrors>;
  isShowErrors: boolean;
  setIsShowErrors: Setter<boolean>;
  remindersLoaded: boolean;
  setRemindersLoaded: Setter<boolean>;
  autoFocusField: EventFormFocusField | null;
  setAutoFocusField: Setter<EventFormFocusField | null>;
  /** Clears the flags and leaves the two states. */
  reset: () => void;
  isShowFreeBusyButton: boolean;
  setIsShowFreeBusyButton: Setter<boolean>;
  isExceededAttendeesLimit: boolean;
  setIsExceededAttendeesLimit: Setter<boolean>;
  attendeesLoadingStatus: LoadState;
  setAttendeesLoadingStatus: Setter<LoadState>;
  metrics: EventFormMetrics | null;
  setMetrics: Setter<EventFormMetrics | null>;
  clickOnGrid: ClickOnGrid;
  setClickOnGrid: Setter<ClickOnGrid>;
  hiddenFields: readonly EventFormSection[];
  setHiddenFields: Setter<readonly EventFormSection[]>;
  isFullFormEnabled: boolean;
  setIsFullFormEnabled: Setter<boolean>;
  newEventMeasuredRef: (element: HTMLElement | null) => void;
  newEventCreatedByButtonRect: DOMRect | null;
}

function createValueWithoutForm(): EventFormStateValue {
  const blank = getDefaultEventFormState();
  return {
    mode: 'create',
    setMode: noop,
    initialFormState: blank,
    setInitialFormState: noop,
    currentFormState: blank,
    setCurrentFormState: noop,
    flushTypingRef: { current: null },
    resetFormState: noop,
    isValid: true,
    isDisabled: false,
    setIsDisabled: noop,
    submitBlocks: {},
    setSubmitBlock: noop,
    isChanged: false,
    setIsChanged: noop,
    forceSubmit: false,
    setForceSubmit: noop,
    source: null,
    setSource: noop,
    errors: {},
    setErrors: noop,
    isShowErrors: false,
    setIsShowErrors: noop,
    remindersLoaded: false,
    setRemindersLoaded: noop,
    autoFocusField: null,
    setAutoFocusField: noop,
    reset: noop,
    isShowFreeBusyButton: true,
    setIsShowFreeBusyButton: noop,
    isExceededAttendeesLimit: false,
    setIsExceededAttendeesLimit: noop,
    attendeesLoadingStatus: LoadState.INITIAL,
    setAttendeesLoadingStatus: noop,
    metrics: null,
    setMetrics: noop,
    clickOnGrid: { on: false },
    setClickOnGrid: noop,
    hiddenFields: [],
    setHiddenFields: noop,
    isFullFormEnabled: false,
    setIsFullFormEnabled: noop,
    newEventMeasuredRef: noop,
    newEventCreatedByButtonRect: null,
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
