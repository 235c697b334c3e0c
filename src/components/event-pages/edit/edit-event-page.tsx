import { type ReactNode, useEffect, useMemo } from 'react';
import { getEventCacheId } from '@/client/graphql';
import { isServerAway } from '@/client/http';
import { type CalendarEvent, normalizeEvent, useDisplayEvents } from '@/client/models';
import { isTaskCalendarEvent } from '@/components/event-services';
import { type EventFormState, eventToFormState } from '@/components/form-model';
import { EventFormStateProvider, useEventFormState } from '@/components/form-services';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { useLatestCallback } from '@/foundation/state/react';
import {
  EMPTY_PAGE_TITLE,
  hasUnsaved,
  TOUCH_EDIT_EVENT_TITLE,
  TOUCH_EDIT_TASK_TITLE,
  useVisit,
} from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { endFailedDeletion, giveUpFailed } from '@/ui/changes';
import { useSteering } from '@/ui/modals';
import {
  TitledNativeRoute,
  useBackPress,
  useHapticEvents,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import {
  isFirstHistoryEntryStandAlone,
  useCloseEventForm,
  useDocumentVisibility,
  useSkipFirstEffect,
} from '@/ui/screen';
import { setTouchEditTitle } from '@/ui/state';
import { closeOwnPopup } from '../close-own-popup';
import { leaveField } from '../leave-field';
import { EventNotFoundPage } from '../not-found/event-not-found';
import { FormWithConfrooms } from '../rooms/form-with-confrooms';
import { EditEventForm } from './edit-event-form';
import { showDeleteError, showUpdateError } from './error-toasts';
import { EventFormSkeleton } from './loading/event-form-skeleton';
import { EventLoadFailure } from './loading/event-load-failure';
import { openEventOnce } from './saving/changed-events';
import { useRequestedEvent } from './use-requested-event';

function usePageTitle(event: CalendarEvent | undefined): void {
  const eventTitle = event && isTaskCalendarEvent(event) ? TOUCH_EDIT_TASK_TITLE : TOUCH_EDIT_EVENT_TITLE;
  const title = event ? eventTitle : EMPTY_PAGE_TITLE;
  useEffect(() => void setTouchEditTitle(title), [title]);
  useNativeToolbarLayout(useMemo(() => new TitledNativeRoute('edit', { title }), [title]));
}

/** "Back" closes the page. What would be lost is asked about first. */
function useEditBackPress(closePage: () => void): void {
  const steer = useSteering();
  useBackPress(() => {
    leaveField();
    const isAsked = hasUnsaved();
    const mayLeaveScreen = !isAsked && isFirstHistoryEntryStandAlone();
    steer(() => {
      // The native side has been told to wait.
      if (isAsked) closeOwnPopup();
      closePage();
    });
    return mayLeaveScreen;
  });
}

/**
 * An event that is deleted elsewhere leaves the screen, but not while it holds something unsaved.
 */
function UnlessGone({
  isGone,
  onMoved,
  notFound,
  children,
}: {
  isGone: boolean;
  onMoved: (event: EventFormState) => void;
  notFound: ReactNode;
  children: ReactNode;
}) {
  const { openEvent, initialFormState } = useEventFormState();
  useEffect(() => openEvent.setGone(isGone), [openEvent, isGone]);
  // A slow save from a page that was left may have moved it, or made a series of its own of the later times.
  useSkipFirstEffect(() => onMoved(initialFormState), [getEventCacheId(initialFormState)]);
  return isGone && !openEvent.hasWork() ? notFound : children;
}

export default function EditEventPage() {
  const {
    event,
    isRuleLoading,
    uri,
    error,
    isNotFound,
    failure,
    isStuck,
    cacheId,
    reload,
    searchAgain,
    retry,
  } = useRequestedEvent();
  const closePage = useCloseEventForm();
  const visit = useVisit();
  const { actions, sendHapticEvent } = useHapticEvents();

  useSidebarToggle();
  useEditBackPress(closePage);
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, () => reload());
  // The phone may have slept on this page while others moved the event.
  const visibility = useDocumentVisibility();
  useSkipFirstEffect(() => {
    if (visibility === 'visible') reload();
  }, [visibility]);
  usePageTitle(event);
  const finish = useLatestCallback(() => {
    import('../rooms/new-bookings').then(({ checkNotedBooking }) => checkNotedBooking(), noop);
    // A deletion may end after the page has been left.
    if (!visit.isShown()) return;
    sendHapticEvent(actions.saveEvent);
    closeOwnPopup();
    closePage();
  });
  useEffect(() => {
    // Only the answer to it was lost.
    if (isNotFound && endFailedDeletion(uri.uid)) finish();
  }, [isNotFound, uri, finish]);

  const events = useMemo(() => (event ? [event] : []), [event]);
  const [displayEvent] = useDisplayEvents(events);
  const shown = useMemo(
    () =>
      displayEvent && {
        event: normalizeEvent(displayEvent),
        initialState: { eventFormState: eventToFormState(displayEvent) },
      },
    [displayEvent],
  );

  useInitializationAnalytics({
    successCondition: Boolean(shown),
    failureCondition: !shown && (isNotFound || isStuck || Boolean(failure)),
  });

  const notFound = <EventNotFoundPage error={error} errorData={cacheId} onReturnClick={closePage} />;
  if (!shown) {
    if (isNotFound) return notFound;
    if (failure || isStuck)
      return <EventLoadFailure error={failure} errorData={cacheId} onRetry={() => void retry()} />;
    return <EventFormSkeleton {...uri} />;
  }

  return (
    <EventFormStateProvider
      mode="edit"
      initialState={shown.initialState}
      open={openEventOnce}
      giveUp={giveUpFailed}
    >
      <UnlessGone isGone={isNotFound} onMoved={reload} notFound={notFound}>
        <FormWithConfrooms>
          <EditEventForm
            event={shown.event}
            isRuleLoading={isRuleLoading}
            isExistCross={false}
            isExistFreeBusyButton={false}
            onUpdateSuccess={finish}
            onUpdateError={(updateError, save) => {
              // Others may have closed, moved or deleted it, which is not always what the failure says. Where a save without
              // an answer has put it, only its repetition tells.
              if (!isServerAway(updateError)) searchAgain();
              return showUpdateError(updateError, save);
            }}
            onDeleteSuccess={finish}
            onDeleteError={(deleteError) => {
              // It may have gone all the same, and only the answer be lost.
              searchAgain();
              showDeleteError(shown.event, deleteError);
            }}
            onMarkSpam={finish}
            onReactEvent={reload}
            onAfterCopyEvent={OPEN_IN_NEW_WEBVIEW_ENABLED ? closePage : undefined}
          />
        </FormWithConfrooms>
      </UnlessGone>
    </EventFormStateProvider>
  );
}
