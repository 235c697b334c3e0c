/*
 * Joins the event form to the lazily loaded room planner. The form's time, rooms, attendees and
 * repeat dates go in as props, and the planner's callbacks write a moved time back, report
 * overlaps and errors, and send statistics. Around the planner it shows a spinner until the code
 * is there, an error stub when the repeat dates failed to load, and a status note while busy times
 * are still missing.
 */
import { useMemo, useState } from 'react';
import type { PlannerProps } from '@/booking';
import { networkStatus, SAYS_WHY_MS } from '@/client/network';
import { getCurrentUserEmail, PlannerVersion, usePlannerSwitch } from '@/client/user';
import type { EventFormState } from '@/components/form-model';
import {
  sendSelectMeetingFilter,
  sendSelectMeetingRoom,
  sendSelectMeetingTime,
  useConfroomsPlanner,
  useEventFormState,
} from '@/components/form-services';
import { formatMessage, type Message } from '@/foundation/messages';
import { useGlobalStateSelector, useLatestCallback } from '@/foundation/state/react';
import { Spinner } from '@/kit';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';
import { useDelayedTrue } from '@/ui/screen';
import { confroomsState, selectUserTimezone } from '@/ui/state';
import { getFormTimezone } from '../../keep-hours';
import { useConfroomsEventRef, useUnansweredEventRef } from '../confrooms-event-ref';
import { getFormInstants } from '../form-instants';
import { retryRecurrenceDates } from '../store/confrooms-actions';
import { useConfroomsErrorReporter } from '../store/error-reporters';
import { useConfroomsField } from '../store/use-confrooms-field';
import { useConfroomsRecurrenceDates } from '../store/use-confrooms-recurrence-dates';
import { ConfroomsPlannerError } from './confrooms-planner-error';
import { messages } from './messages';
import {
  useAttendeesFreeBusy,
  useFreeBusyVisibleUsers,
  useIsConfroomsPanelVisible,
  useSetFormFrom,
  useSetFormTo,
} from './planner-inputs';
import styles from './planner-panel.module.css';
import { PLANNER_ERROR_CATEGORY, plannerSettings } from './planner-settings';
import { useReportOverlaps } from './use-report-overlaps';

/**
 * Loaded through `import()` so that the planner and its request cache stay out of the form's own
 * code.
 */
const ConfroomsBookingPlanner = lazyComponent<PlannerProps>(() =>
  import('./confrooms-booking-planner').then((code) => code.ConfroomsBookingPlanner),
);

const SAVE_ARRIVES_MS = 30_000;

/**
 * Kept outside the component, so the planner gets the same function on every render. Retrying
 * resets the planner's error.
 */
const renderFailure: PlannerProps['fallback'] = ({ error, resetError }) => (
  <ConfroomsPlannerError error={error} onRetry={resetError} />
);

/**
 * Each planner action is sent with the form's mode. A capacity of 8 is reported as a filter
 * switched on, `null` as one switched off.
 */
function getStatistics(mode: string) {
  return {
    onTimelineClick: (start, end) => sendSelectMeetingTime(mode, start, end),
    onConfroomToggle: ({ name }, isSelected) => sendSelectMeetingRoom(mode, name, isSelected),
    onCapacityFilterChange: (capacity) => sendSelectMeetingFilter(mode, capacity !== null, 'capacity'),
    onSwitchFilterChange: (name, value) => sendSelectMeetingFilter(mode, value, name),
  } satisfies Partial<PlannerProps>;
}

/**
 * One note covers both gaps, so two never stand together; `null` means there is nothing to say.
 */
function describeMissing(isFreeBusyMissing: boolean, areRoomTimesMissing: boolean): Message | null {
  if (isFreeBusyMissing) return areRoomTimesMissing ? messages.allTimesMissing : messages.freeBusyMissing;
  return areRoomTimesMissing ? messages.roomTimesMissing : null;
}

/**
 * What was saved a moment ago may be on its way still. The calendar calls itself offline until the server has what was done
 * without it. Who has told of an event's rooms once knows them.
 */
function mayRoomsBeUnknown({ hasConfrooms, updatedAt = '' }: EventFormState): boolean {
  // Saved 10 seconds ago counts as new (10,000 < 30,000), 45 seconds ago does not. An `updatedAt`
  // ahead of the device's clock gives a negative age and counts as new too.
  const isNew = Date.now() - Date.parse(updatedAt) < SAVE_ARRIVES_MS;
  // Any value but `undefined` counts as told, and then neither a recent save nor being offline
  // makes the rooms unknown.
  const isTold = confroomsState.get().initialConfrooms !== undefined;
  return Boolean(hasConfrooms) && !isTold && (isNew || networkStatus.isOffline());
}

/** Feeds the planner from the form, and the form from the planner. */
export function ConfroomsPlannerContent() {
  const { mode, initialFormState, currentFormState } = useEventFormState();
  // Handed over as a function, not a value: the answer depends on the clock and the network at the
  // moment the planner asks.
  const areBookingsUnknown = useLatestCallback(() => mayRoomsBeUnknown(initialFormState));
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const { isSwitchAvailable, switchPlanner } = usePlannerSwitch(currentFormState.eventSource);
  const switchToIntranet = useLatestCallback(() => switchPlanner(PlannerVersion.OLD));

  // The form's clock changes with it.
  useGlobalStateSelector(selectUserTimezone);
  const instants = getFormInstants(currentFormState);
  // The memo hangs on numbers, since two `Date` objects for the same instant are never equal by
  // reference. The planner thus gets new dates only when the time has really moved.
  const [fromMs, toMs] = [instants.from.getTime(), instants.to.getTime()];
  const range = useMemo(() => ({ from: new Date(fromMs), to: new Date(toMs) }), [fromMs, toMs]);
  const chosen = useConfroomsField('confrooms');
  // Free/busy times are requested only while the planner is open, though this component stays
  // mounted when the panel is hidden.
  const { attendeesFreeBusy, isFreeBusyMissing } = useAttendeesFreeBusy(isConfroomsPlannerOpened);
  // Set by the planner through `onOfferedTimesMissing`. It passes through the same delay as the
  // attendees' flag, so both parts of the note keep the same pace.
  const [areRoomTimesAwaited, setRoomTimesAwaited] = useState(false);
  const missing = describeMissing(isFreeBusyMissing, useDelayedTrue(areRoomTimesAwaited, SAYS_WHY_MS));

  // Several values come from hooks called right inside this literal, so it must run on every
  // render and stay above the early return. Keys written after `plannerSettings` win over the same
  // keys in it.
  const props: PlannerProps = {
    ...plannerSettings,
    ...range,
    ...useMemo(() => getStatistics(mode ?? 'edit'), [mode]),
    timezone: getFormTimezone(),
    confrooms: useMemo(() => Object.values(chosen ?? {}), [chosen]),
    recurrenceDates: useConfroomsRecurrenceDates(),
    attendees: useFreeBusyVisibleUsers(),
    attendeesFreeBusy,
    calendarEntry: useConfroomsEventRef(),
    unansweredEntry: useUnansweredEventRef(),
    currentUserEmail: getCurrentUserEmail(),
    isOpen: useIsConfroomsPanelVisible(),
    areBookingsUnknown,
    isPlannerOpen: isConfroomsPlannerOpened,
    className: styles.planner,
    fallback: renderFailure,
    onFromChange: useSetFormFrom(),
    onToChange: useSetFormTo(),
    onOverlapsChange: useReportOverlaps(fromMs),
    onError: useConfroomsErrorReporter(PLANNER_ERROR_CATEGORY),
    onOfferedTimesMissing: setRoomTimesAwaited,
    onOtherOfficesClick: isSwitchAvailable ? switchToIntranet : undefined,
  };
  // While this is set, the stub with its retry takes the planner's place and the note about
  // missing times is held back.
  const haveDatesFailed = useConfroomsField('isRecurrenceDatesLoadingError');
  const isLoaded = useIsLoaded(ConfroomsBookingPlanner);

  if (!isLoaded) return <Spinner size="medium" className={styles.spinner} />;
  return (
    <>
      {haveDatesFailed && <ConfroomsPlannerError onRetry={() => void retryRecurrenceDates()} />}
      {/* Hidden, not dropped: a new planner would load the booked rooms over those that were chosen. */}
      <div hidden={haveDatesFailed} className={styles.content}>
        <ConfroomsBookingPlanner {...props} />
      </div>
      {missing && !haveDatesFailed && (
        <div role="status" className={styles.note}>
          {formatMessage(missing)}
        </div>
      )}
    </>
  );
}
