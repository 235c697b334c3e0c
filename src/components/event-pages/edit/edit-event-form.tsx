/*
 * Joins the loaded event with the live state of the open form and renders the edit form with its
 * footer. The loaded copy is synced into the form state, then overlaid with the current access and
 * the intranet's findings to make the `event` that the children get. Saving, answering and
 * deleting report back through the parent's callbacks. Events of a holiday calendar take another
 * way and get their own form.
 */
import { useEffect, useMemo, useSyncExternalStore } from 'react';
import { normalizeEvent } from '@/client/models';
import { useLoadAttendees } from '@/components/attendees';
import { EventForm, type EventFormProps } from '@/components/event-form';
import { isOwnEvent } from '@/components/event-services';
import type { EventFormState } from '@/components/form-model';
import { isIcsOrMlEvent, useEventFormState } from '@/components/form-services';
import { AttendeeStatus, CalendarType } from '@/config';
import { INTERSECTING_EVENTS_ALERT } from '@/config/constants';
import { lazyComponent } from '@/shell/lazy';
import { standAside } from '@/ui/changes';
import { formSlots } from '../form-slots';
import { useSteadyTimes } from '../use-steady-times';
import { FooterContainer } from './footer/footer-container';
import { useIntersectingEvents } from './footer/use-intersecting-events';
import type { PageEvent } from './page-event';
import { deletionRoads } from './saving/follow-event';
import { useSaveBeforeReaction } from './saving/use-save-before-reaction';
import { useSubmitEventChanges } from './saving/use-submit-event-changes';
import type { UpdateCallbacks } from './saving/use-update-event-from-form';
import { useEditStatistics } from './use-edit-statistics';
import { useHoldWhileSending } from './use-hold-while-sending';
import { useIntranetEventInfo } from './use-intranet-event-info';
import { useSyncFormWithCachedEvent } from './use-sync-form-with-cached-event';
import { useTimesInUserZone } from './use-times-in-user-zone';

// It brings the HTML sanitiser, which no other event needs.
const HolidayForm = lazyComponent(async () => (await import('./holiday/holiday-form')).HolidayForm);

/**
 * Props that go on to `EventForm` untouched, through `formProps`.
 */
type PassedOn = 'className' | 'isRuleLoading' | 'isExistCross' | 'isClickedOutside' | 'onClose';

interface EditEventFormProps extends Pick<EventFormProps, PassedOn> {
  event: PageEvent;
  isExistFreeBusyButton: boolean;
  holidayClassName?: string;
  onUpdateSuccess: () => void;
  onUpdateError: UpdateCallbacks['onError'];
  onDeleteSuccess: () => void;
  onDeleteError: (error: unknown) => void;
  onMarkSpam: () => void;
  /** With the event as it is now: it may have been moved along with the answer. */
  onReactEvent: (event: EventFormState) => void;
  onAfterCopyEvent?: () => void;
}

export function EditEventForm({
  event: loadedEvent,
  holidayClassName,
  onUpdateSuccess,
  onUpdateError,
  onMarkSpam,
  onReactEvent,
  onAfterCopyEvent,
  ...formProps
}: EditEventFormProps) {
  const { openEvent, currentFormState, initialFormState, submitBlocks, setSubmitBlock } = useEventFormState();
  useSyncFormWithCachedEvent(loadedEvent);
  useTimesInUserZone();
  useSteadyTimes();
  useHoldWhileSending(Boolean(submitBlocks.saving));
  useEditStatistics(loadedEvent);
  // What `standAside` returns serves as the effect's cleanup, run when the form unmounts or
  // another `openEvent` comes.
  useEffect(() => standAside(openEvent), [openEvent]);

  // Each new copy of the event brings only its first attendees again.
  const { initiallyLoadAttendees } = useLoadAttendees();
  useEffect(
    () => initiallyLoadAttendees(loadedEvent.attendeesConnection.pageInfo.hasNextPage),
    [loadedEvent, initiallyLoadAttendees],
  );

  // The methods are handed over without their object, so they must work without `this`. React also
  // compares the results between calls: `getAccess` has to return the same value until something
  // changes, or the form would render endlessly.
  const access = useSyncExternalStore(openEvent.subscribe, openEvent.getAccess);
  const isClosed = useSyncExternalStore(openEvent.subscribe, openEvent.isClosed);
  // The access known to the open event replaces the one loaded with it, so a change of rights
  // shows without a new load.
  const openedEvent = useMemo(() => normalizeEvent({ ...loadedEvent, access }), [loadedEvent, access]);
  // `isConfroom` and `isEditable` are taken out to become part of `event`; the rest of the answer
  // goes to the footer as it is.
  const { isConfroom, isEditable, ...intranet } = useIntranetEventInfo(openedEvent, setSubmitBlock);
  const event = useMemo(
    () => ({ ...openedEvent, isConfroom, isEditable }),
    [openedEvent, isConfroom, isEditable],
  );
  const { uid, calendar, recurrenceID, status, from, to } = event;
  // Depends on the ids alone, so a reloaded copy of the same event keeps the same object and does
  // not look like another event to those who compare it.
  const eventUri = useMemo(
    () => ({ uid, calendar: calendar.uid, recurrenceID }),
    [uid, calendar.uid, recurrenceID],
  );

  // Overlaps matter only while the user still owes an answer: with the status `DECLINED`, for one,
  // the query is skipped. One event is asked about, so the footer takes the first list, or an
  // empty one if there is none yet.
  const { intersectingEvents } = useIntersectingEvents({
    events: [eventUri],
    hours: [from, to],
    skip: !INTERSECTING_EVENTS_ALERT || status !== AttendeeStatus.NEEDS_ACTION,
  });

  // Reads the event at the moment of the call, not of the render, so the parent gets what the save
  // or the answer has made of it.
  const followEvent = () => onReactEvent(openEvent.getEdit().seen);
  const saveWithAnswer = useSaveBeforeReaction({ onSuccess: followEvent, onError: onUpdateError });
  const isOwn = isOwnEvent(event);
  const submit = useSubmitEventChanges(isOwn, {
    onSuccess: onUpdateSuccess,
    onError: onUpdateError,
  });

  // This return must stay below the hooks: the calendar type comes with the data, and React needs
  // the same hooks on each render.
  if (calendar.type === CalendarType.HOLIDAYS)
    return <HolidayForm state={initialFormState} className={holidayClassName} />;

  // `formProps` is spread first, so the props named after it win. The delete callbacks in it reach
  // both the form and the footer, which is given them by name.
  return (
    <EventForm
      {...formProps}
      mode="edit"
      testId="form-small-edit"
      event={event}
      eventUri={eventUri}
      access={access}
      status={status}
      isEditable={isEditable}
      isConfroom={isConfroom}
      isShowEmoji={isOwn && !isIcsOrMlEvent(initialFormState.eventSource)}
      isNeedConfirmPopupBeforeClose={currentFormState.attendees.some(({ isReInvited }) => isReInvited)}
      alternativeTimeSuggests={event.suggestsEventTime}
      submitOnEnter
      slots={formSlots}
      deletionRoads={deletionRoads}
      onSubmit={submit}
      renderFooter={({ handleSubmit }) => (
        <FooterContainer
          {...intranet}
          event={event}
          isGone={isClosed}
          intersectingEvents={intersectingEvents[0] ?? []}
          isExistFreeBusyButton={formProps.isExistFreeBusyButton}
          onSubmit={handleSubmit}
          onDeleteSuccess={formProps.onDeleteSuccess}
          onDeleteError={formProps.onDeleteError}
          onCopyEvent={onAfterCopyEvent}
          onMarkSpam={onMarkSpam}
          onReactEvent={followEvent}
          saveWithAnswer={saveWithAnswer}
        />
      )}
    />
  );
}
