/*
 * Keeps the state around one event form and hands it down through `EventFormStateContext`. The
 * initial and the current event come from `useFormStates`, which also follows a new
 * `eventFormState`; the flags beside them are separate pieces of state held here. Validity and the
 * disabled state are not stored but worked out on each render from `errors` and `submitBlocks`, so
 * they cannot drift from them.
 */
import { type ReactNode, useCallback, useState } from 'react';
import { EventCreateSource, type EventFormMode, type EventFormState } from '@/components/form-model';
import { type EventFormFocusField, type EventFormSection, LoadState } from '@/config';
import {
  type ClickOnGrid,
  type EventFormErrors,
  EventFormStateContext,
  type EventFormStateValue,
  type SubmitBlock,
} from './event-form-state-context';
import type { EventFormMetrics } from './form-metrics';
import { useDraftTracking } from './use-draft-tracking';
import { useFormStates } from './use-form-states';

export interface EventFormInitialState {
  /** A new object brings the fields up to date that have not been edited. */
  eventFormState?: EventFormState;
  /**
   * Read on the first render only, as are the metrics and hidden fields below. Later changes go
   * through the setters.
   */
  autoFocusField?: EventFormFocusField | null;
  metrics?: EventFormMetrics | null;
  hiddenFields?: readonly EventFormSection[];
}

interface EventFormStateProviderProps {
  mode?: EventFormMode;
  initialState?: EventFormInitialState;
  children: ReactNode;
}

/** Owns the state of one page's form. */
export function EventFormStateProvider({
  mode: givenMode,
  initialState,
  children,
}: EventFormStateProviderProps) {
  const states = useFormStates(initialState?.eventFormState);
  // The prop only seeds the state: a new `mode` on a mounted provider changes nothing, `setMode`
  // does.
  const [mode, setMode] = useState(givenMode ?? null);
  const [submitBlocks, setSubmitBlocks] = useState<EventFormStateValue['submitBlocks']>({});
  const [isChanged, setIsChanged] = useState(false);
  const [forceSubmit, setForceSubmit] = useState(false);
  const [source, setSource] = useState<EventCreateSource | null>(null);
  const [errors, setErrors] = useState<EventFormErrors>({});
  const [isShowErrors, setIsShowErrors] = useState(false);
  const [remindersLoaded, setRemindersLoaded] = useState(false);
  const [autoFocusField, setAutoFocusField] = useState(initialState?.autoFocusField ?? null);
  const [isShowFreeBusyButton, setIsShowFreeBusyButton] = useState(true);
  const [isExceededAttendeesLimit, setIsExceededAttendeesLimit] = useState(false);
  const [attendeesLoadingStatus, setAttendeesLoadingStatus] = useState<LoadState>(LoadState.INITIAL);
  const [metrics, setMetrics] = useState(initialState?.metrics ?? null);
  const [clickOnGrid, setClickOnGrid] = useState<ClickOnGrid>({ on: false });
  const [hiddenFields, setHiddenFields] = useState(initialState?.hiddenFields ?? []);
  const [isFullFormEnabled, setIsFullFormEnabled] = useState(false);
  const [newEventCreatedByButtonRect, setNewEventRect] = useState<DOMRect | null>(null);

  useDraftTracking({ mode, metrics, initial: states.initialFormState, current: states.currentFormState });

  const setSubmitBlock = useCallback((block: SubmitBlock, isOn: boolean) => {
    // A missing flag counts as off, so switching `upload` off in `{}` returns the same object and
    // React has no change to render.
    setSubmitBlocks((blocks) => (Boolean(blocks[block]) === isOn ? blocks : { ...blocks, [block]: isOn }));
  }, []);
  // Touches the `saving` flag alone. After `setIsDisabled(false)` the form stays disabled while
  // `upload` is on or an error is set.
  const setIsDisabled = useCallback((isOn: boolean) => setSubmitBlock('saving', isOn), [setSubmitBlock]);

  const reset = useCallback(() => {
    setNewEventRect(null);
    setSource(null);
    setSubmitBlocks({});
    setIsShowErrors(false);
    setErrors({});
    setIsChanged(false);
    setAutoFocusField(null);
    setRemindersLoaded(false);
    // Only `version` and `fields` are cleared, the other metrics survive. Spreading null is
    // allowed, so after a reset the metrics are an object even if they were null.
    setMetrics((previous) => ({ ...previous, version: undefined, fields: undefined }));
    setAttendeesLoadingStatus(LoadState.INITIAL);
  }, []);

  // Depends on `source` so that a change of it makes a new callback. React then calls the old ref
  // with null and the new one with the element, which measures an element that was already
  // mounted.
  const newEventMeasuredRef = useCallback(
    (element: HTMLElement | null) => {
      if (!element) return setNewEventRect(null);
      // An element without `data-uri` counts as the new event; one with another uri leaves the
      // stored rectangle as it is.
      const drawsNewEvent = (element.dataset.uri ?? 'newEvent') === 'newEvent';
      if (source === EventCreateSource.createButton && drawsNewEvent) {
        setNewEventRect(element.getBoundingClientRect());
      }
    },
    [source],
  );

  // Looks at the values, not the keys: `{ title: false }` would still be valid, so an error can be
  // lifted by setting it to false.
  const isValid = !Object.values(errors).some(Boolean);
  const value: EventFormStateValue = {
    ...states,
    mode,
    setMode,
    isValid,
    isDisabled: !isValid || Object.values(submitBlocks).some(Boolean),
    setIsDisabled,
    submitBlocks,
    setSubmitBlock,
    isChanged,
    setIsChanged,
    forceSubmit,
    setForceSubmit,
    source,
    setSource,
    errors,
    setErrors,
    isShowErrors,
    setIsShowErrors,
    remindersLoaded,
    setRemindersLoaded,
    autoFocusField,
    setAutoFocusField,
    reset,
    isShowFreeBusyButton,
    setIsShowFreeBusyButton,
    isExceededAttendeesLimit,
    setIsExceededAttendeesLimit,
    attendeesLoadingStatus,
    setAttendeesLoadingStatus,
    metrics,
    setMetrics,
    clickOnGrid,
    setClickOnGrid,
    hiddenFields,
    setHiddenFields,
    isFullFormEnabled,
    setIsFullFormEnabled,
    newEventMeasuredRef,
    newEventCreatedByButtonRect,
  };
  return <EventFormStateContext value={value}>{children}</EventFormStateContext>;
}
