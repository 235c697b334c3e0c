/*
 * Shows the changes of others and the unanswered invitations as one agenda. Whether the user is
 * coming back from an event is settled once at the start, and decides if the cached updates are
 * kept and if the inbox is read from its cache first. The days are merged only when both sources
 * are through loading. A failure of the updates closes the page, while a failed inbox is reported
 * in place, and only when there is nothing else to list.
 */
import { useEffect, useMemo, useState } from 'react';
import type { AgendaRow } from '@/client/agenda-rows';
import { useInbox } from '@/client/inbox';
import { EVENT_LIST_TEST_IDS } from '@/components/form-model';
import {
  Agenda,
  AgendaFailure,
  ListPage,
  useAgendaEventsAnalytics,
  useCallLinkOpener,
  useOpenRow,
  useReactButtons,
} from '@/components/views/agenda';
import { formatMessage, NBSP, NEWLINE } from '@/foundation/messages';
import { x4 } from '@/kit';
import { locationService, UPDATES_TITLE } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import {
  TitledNativeRoute,
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { isFirstHistoryEntryStandAlone, locationHistory, useCloseEventForm } from '@/ui/screen';
import { notifyStack } from '@/ui/toasts';
import { useToday } from '@/ui/view-state';
import { messages } from './messages';
import { mergeInboxAndUpdatesDays } from './update-days';
import { useUpdatesDays } from './use-updates-days';

const toolbarRoute = new TitledNativeRoute('edit', { title: UPDATES_TITLE });

const getRowTestId = (row: AgendaRow) => EVENT_LIST_TEST_IDS.UPDATES_EVENT(row.title, row.eventStatus);
const getFullDayRowTestId = (row: AgendaRow) => EVENT_LIST_TEST_IDS.UPDATES_FULL_DAY_EVENT(row.title);

/**
 * Without an earlier entry in the history the path is empty and is checked like any other.
 */
function beginVisit() {
  const previousPath = locationHistory.prevLocation?.pathname ?? '';
  return { from: new Date(), isBackFromEvent: Boolean(locationService.isTouchEventView(previousPath)) };
}

/**
 * The check that useOpenRow is given: a cancelled event has nothing left to open, so the click is
 * reported and answered with a toast, and false is returned.
 */
function mayOpen({ isDeleted }: AgendaRow): boolean {
  if (!isDeleted) return true;
  getVexor().send('deleted-event-click-from-updates');
  notifyStack.showError({ error: formatMessage(messages.eventIsGone), withButton: false });
  return false;
}

/** What others have changed in the user's invitations, together with those that wait for an answer. */
export default function UpdatesPage() {
  // The initializer belongs to the mount, so neither the start time nor the answer changes when
  // the history moves on while the page is open.
  const [{ from, isBackFromEvent }] = useState(beginVisit);
  const today = useToday();
  const updates = useUpdatesDays({ resetCache: !isBackFromEvent, from });
  const inbox = useInbox(today, isBackFromEvent ? 'cache-first' : undefined);
  // The inbox holds the page back only until its first result. Fetching it again later leaves the
  // rows on the screen.
  const loading = updates.loading || (inbox.loading && !inbox.loaded);
  // Memoized because the analytics hook and the agenda both take the days, and a merge on every
  // render would hand them a new array each time.
  const days = useMemo(
    () => (loading || updates.error ? [] : mergeInboxAndUpdatesDays(inbox.days, updates.days)),
    [loading, updates.error, inbox.days, updates.days],
  );
  const close = useCloseEventForm();
  const openEvent = useOpenRow(mayOpen);
  const openCall = useCallLinkOpener();

  useNativeToolbarLayout(toolbarRoute);
  useBackPress(isFirstHistoryEntryStandAlone, () => locationService.history.back());
  useSidebarToggle();
  useAgendaEventsAnalytics(days, loading, [], 'updates');
  // Success depends on the inbox alone. Failure has to wait until the loading is over, or every
  // start would count as one.
  useInitializationAnalytics({ successCondition: inbox.loaded, failureCondition: !loading && !inbox.loaded });

  // Runs when the error appears: the toast explains why the page closes by itself.
  useEffect(() => {
    if (!updates.error) return;
    notifyStack.showError({ error: formatMessage(messages.loadFailed), withButton: false });
    close();
  }, [updates.error, close]);
  const isShown = !loading && !updates.error;
  // With no days at all this is true as well, so an empty merge leads to the stub or the retry.
  const isEmpty = days.every((day) => day.isEmpty);
  // The dependency is a boolean, so new rows do not send the event again; it is sent when the page
  // goes from loading to shown.
  useEffect(() => {
    if (isShown) getVexor().send('updates-page-shown');
  }, [isShown]);

  // Just one of the three is rendered: a retry when nothing is listed and the inbox has not
  // loaded, the stub when it has loaded and is empty, or else the agenda. Updates are therefore
  // shown even if the inbox has failed.
  return (
    <ListPage isLoading={!isShown}>
      {isEmpty && !inbox.loaded && <AgendaFailure onRetry={inbox.refetch} />}
      {isEmpty && inbox.loaded && (
        <EmptyStateStub
          flexGrow
          paddingX={x4}
          date={today}
          mascotVariant={MascotVariant.WITH_ROLLING_EYES}
          title={formatMessage(messages.empty, { nbsp: NBSP, lsep: NEWLINE })}
          buttonText={formatMessage(messages.goToCalendar)}
          onButtonClick={close}
          testId={EVENT_LIST_TEST_IDS.UPDATES_GRID_EMPTY}
        />
      )}
      {!isEmpty && (
        <Agenda
          days={days}
          selectedDate={today}
          reactButtons={useReactButtons}
          onEventClick={openEvent}
          onFullDayEventClick={openEvent}
          onCallClick={openCall}
          testId={EVENT_LIST_TEST_IDS.UPDATES_GRID}
          eventTestId={getRowTestId}
          fullDayEventTestId={getFullDayRowTestId}
        />
      )}
    </ListPage>
  );
}
