/*
 * Holds one open event with the flags of its form and hands both to the form's components through
 * a context. The event's contents live in an OpenEvent, read here through subscriptions, while the
 * flags are React state. Setters write to one or the other, and the next render derives validity
 * and the disabled button from the flags. The same contents go to draft tracking and to the guard
 * for unsaved work. Reopening mounts the inner component anew, so that its state starts over.
 */
import { type ReactNode, useEffect, useMemo, useRef, useState, useSyncExternalStore } from 'react';
import {
  EventCreateSource,
  type EventFormMode,
  type EventFormState,
  getDefaultEventFormState,
  OpenEvent,
} from '@/components/form-model';
import { LoadState } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { useHoldUnsaved } from '@/navigation';
import { EventFormStateContext, type EventFormStateValue } from './event-form-state-context';
import { createFlagSetters, type FormFlags, INITIAL_FORM_FLAGS, type SubmitBlock } from './form-flags';
import { useDraftTracking } from './use-draft-tracking';

type InitialFlag = 'autoFocusField' | 'metrics' | 'hiddenFields' | 'draftUid' | 'submitBlocks';

export interface EventFormInitialState extends Partial<Pick<FormFlags, InitialFlag>> {
  /** A new object is a newer copy of the event. */
  eventFormState?: EventFormState;
}

interface EventFormStateProviderProps {
  mode?: EventFormMode;
  initialState?: EventFormInitialState;
  /** Gives the event to its form. It may be open already. */
  open?: (event: EventFormState) => OpenEvent;
  /** Ends what has failed of it: nobody goes on with that any more. */
  giveUp?: (event: OpenEvent) => void;
  children: ReactNode;
}

const openAnew = (event: EventFormState) => new OpenEvent(event);

/** Opens an event for one page, and tells the page's components of it. */
export function EventFormStateProvider(props: EventFormStateProviderProps) {
  const [opening, setOpening] = useState(0);
  return <OpenForm key={opening} {...props} reopen={() => setOpening(opening + 1)} />;
}

function OpenForm({
  mode,
  initialState = {},
  open = openAnew,
  giveUp,
  reopen,
  children,
}: EventFormStateProviderProps & Pick<EventFormStateValue, 'reopen'>) {
  const { eventFormState, ...initialFlags } = initialState;
  const [openEvent] = useState(() => open(eventFormState ?? getDefaultEventFormState()));
  const { seen, shown } = useSyncExternalStore(openEvent.subscribe, openEvent.getRested);
  const isChanged = useSyncExternalStore(openEvent.subscribe, openEvent.hasChanges);
  const hasWork = useSyncExternalStore(openEvent.subscribe, openEvent.hasWork);
  // Only the first render reads these; a flag changed in the props later has no effect until the
  // form is reopened.
  const [flags, setFlags] = useState<FormFlags>({
    ...INITIAL_FORM_FLAGS,
    mode: mode ?? null,
    ...initialFlags,
  });

  // The first one is there already. A second time it would undo what the form has filled in as it mounted.
  const received = useRef(eventFormState);
  useEffect(() => {
    if (!eventFormState || received.current === eventFormState) return;
    received.current = eventFormState;
    openEvent.follow(eventFormState);
  }, [openEvent, eventFormState]);
  // Right after an answer to the invitation, what the person has changed is saved.
  const { saving, answer } = flags.submitBlocks;
  useHoldUnsaved(hasWork, saving || answer, openEvent.isUnanswered);
  useDraftTracking({ mode: flags.mode, metrics: flags.metrics, initial: seen, current: shown });

  const newEventMeasuredRef = useLatestCallback((element: HTMLElement | null) => {
    // An element without a uri counts as the new event, while one with another uri leaves the
    // stored rectangle alone. A null element, as React passes on unmounting, clears it.
    const drawsNewEvent = element && (element.dataset.uri ?? 'newEvent') === 'newEvent';
    if (element && !(drawsNewEvent && flags.source === EventCreateSource.createButton)) return;
    setFlags((all) => ({ ...all, newEventCreatedByButtonRect: element?.getBoundingClientRect() ?? null }));
  });

  // Depends on the event alone, so the actions stay the same between renders and are fit for
  // dependency lists.
  const actions = useMemo(() => {
    // A block that was never set equals false, so lifting it returns the same object and React has
    // nothing to redraw.
    const setSubmitBlock = (block: SubmitBlock, isOn: boolean) =>
      setFlags((all) =>
        Boolean(all.submitBlocks[block]) === isOn
          ? all
          : { ...all, submitBlocks: { ...all.submitBlocks, [block]: isOn } },
      );
    return {
      ...createFlagSetters(setFlags),
      setInitialFormState: openEvent.receive,
      // Resting at once spares the caller the pause after typing: the new state shows without
      // delay.
      setCurrentFormState: (update: Parameters<OpenEvent['change']>[0]) => {
        openEvent.change(update);
        openEvent.rest();
      },
      resetFormState: () => openEvent.restate(getDefaultEventFormState),
      setSubmitBlock,
      setIsDisabled: (isOn: boolean) => setSubmitBlock('saving', isOn),
      // Keeps the mode, the draft's uid and the hidden fields, among others. Metrics lose two
      // entries only, and null ones become an object.
      reset: () =>
        setFlags((all) => ({
          ...all,
          newEventCreatedByButtonRect: null,
          source: null,
          submitBlocks: {},
          isShowErrors: false,
          errors: {},
          autoFocusField: null,
          remindersLoaded: false,
          metrics: { ...all.metrics, version: undefined, fields: undefined },
          attendeesLoadingStatus: LoadState.INITIAL,
        })),
    };
  }, [openEvent]);

  // An error that was lifted stays in the record as false, so the values count and not the keys.
  const isValid = !Object.values(flags.errors).some(Boolean);
  const value: EventFormStateValue = {
    ...flags,
    ...actions,
    openEvent,
    // Giving up comes first, because the remount calls `open` again and that may return an event
    // that is already open.
    reopen() {
      giveUp?.(openEvent);
      reopen();
    },
    initialFormState: seen,
    currentFormState: shown,
    isChanged,
    isValid,
    isDisabled: !isValid || Object.values(flags.submitBlocks).some(Boolean),
    newEventMeasuredRef,
  };
  return <EventFormStateContext value={value}>{children}</EventFormStateContext>;
}
