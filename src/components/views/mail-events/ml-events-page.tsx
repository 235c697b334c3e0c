/*
 * Lists the events of the user's ML calendars over an interval that starts out from the date in
 * the path. The calendars come first, then the agenda is asked for the ML ones alone, and the
 * chosen chip narrows what is shown to one kind. That kind lives in the global page state: a click
 * on a chip changes the state, and the selector brings the change back here. Failures, an empty
 * result and the list itself are separate branches under the chips.
 */
import { useCallback, useEffect, useLayoutEffect } from 'react';
import type { AgendaRow } from '@/client/agenda-rows';
import { type DisplayEvent, useCalendars } from '@/client/models';
import { Filter } from '@/components/controls';
import { getMlEventKind } from '@/components/form-model';
import {
  Agenda,
  AgendaFailure,
  ListPage,
  useAgenda,
  useAgendaInterval,
  useCallLinkOpener,
  useOpenRow,
  useReactButtons,
} from '@/components/views/agenda';
import {
  getLoadingTimeoutText,
  useEventsCountAnalytics,
  useLoadingTimeoutToast,
} from '@/components/views/frame';
import { CalendarType, TouchViewMode } from '@/config';
import { IS_TABLET_YEAR_VIEW, ML_EVENTS_PAGE_DURATION, SUPERAPP_DEFAULT_VIEW_MODE } from '@/config/constants';
import { formatMessage, NBSP } from '@/foundation/messages';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { getSearchParams } from '@/navigation';
import { getVexor } from '@/telemetry/radar';
import { EmptyStateStub, MascotVariant } from '@/ui/elements';
import { useInitializationAnalytics, useSidebarToggle } from '@/ui/native';
import { getDateFromUrl } from '@/ui/screen';
import { toKebabStatus } from '@/ui/text';
import { useNavigateToView, useViewStateFromPath } from '@/ui/view-state';
import { messages } from './messages';
import styles from './ml-events-page.module.css';
import { mlFilterChips } from './ml-filter-chips';
import { initFilter, mlPageState, selectFilter, selectSelectedFilter } from './ml-page-state';

const ML_EVENTS_TEST_IDS = {
  // The status is part of the name, so events with the same title but another status can be told
  // apart; two with the same title and status share one.
  ML_EVENT: ({ title, eventStatus }: AgendaRow) => `ml-list-${title}-${toKebabStatus(eventStatus)}`,
  ML_FULL_DAY_EVENT: ({ title }: AgendaRow) => `ml-list-fullday-event-${title}`,
  GRID_EMPTY: 'ml-list-grid-empty',
  GRID: 'ml-list-grid',
} as const;

/** The orders, tickets and bookings that the server has found in the user's mail. */
export function MLEventsPage() {
  const { viewDate } = useViewStateFromPath();
  const { from, to } = useAgendaInterval(viewDate, ML_EVENTS_PAGE_DURATION);
  // This one value feeds the event filter, the chips and the list page, so they cannot disagree
  // about the chosen kind.
  const selectedFilter = useGlobalStateSelector(selectSelectedFilter);
  const { calendars, loading: areCalendarsLoading, error, refetch: refetchCalendars } = useCalendars();
  // Without them there is nothing to ask for, which would look like a mailbox without any orders.
  const areCalendarsMissing = calendars.length === 0 && error !== undefined;
  // Without a chosen kind every event of an ML calendar passes. With ORDER chosen, an event whose
  // data gives TRAVEL is left out. The callback changes only with the chosen kind, so other
  // renders hand useAgenda the same function.
  const eventsFilterHandler = useCallback(
    ({ calendar, customProps }: DisplayEvent) =>
      calendar.type === CalendarType.ML &&
      (!selectedFilter || getMlEventKind(customProps?.MLData) === selectedFilter),
    [selectedFilter],
  );
  // While the calendars load, their list says nothing yet about which ML calendars exist, so skip
  // is set until it is final.
  const { days, events, isEmpty, loaded, firstLoaded, showLoading, hasFailed, refetch } = useAgenda({
    from,
    to,
    calendars: calendars.filter(({ type }) => type === CalendarType.ML),
    skip: areCalendarsLoading,
    eventsFilterHandler,
  });
  const navigateToView = useNavigateToView();
  const openCall = useCallLinkOpener();
  // Timed and full-day rows share this handler, so clicks on either are counted under one name.
  const openEvent = useOpenRow(() => {
    getVexor().send('event-click-from-ml-events-list');
    return true;
  });

  // Runs once, on mount. A kind that the state already holds wins over the address: with ORDER in
  // the state and TRAVEL in the address, ORDER stays. The state is read directly, so later changes
  // of the filter do not bring the address back in.
  useLayoutEffect(() => {
    if (!mlPageState.get().selectedFilter) void initFilter({ searchParams: getSearchParams() });
  }, []);
  // The function can serve as the effect itself because it returns nothing; React would take a
  // returned value for a cleanup.
  useEffect(sendOpenViewStat, []);
  // Sent each time loaded turns from false to true, not once for the life of the page.
  useEffect(() => {
    if (loaded) getVexor().send('ml-events-list-page-shown');
  }, [loaded]);
  useInitializationAnalytics({ successCondition: loaded, failureCondition: hasFailed });
  useEventsCountAnalytics(TouchViewMode.ML_EVENTS, events, firstLoaded, [from, to]);
  useSidebarToggle();
  // The text depends on whether there are already events to look at while the rest is awaited.
  useLoadingTimeoutToast(showLoading, getLoadingTimeoutText(!isEmpty));

  // The branches below do not all exclude each other. When a request fails while earlier events
  // are at hand, the failure stands above the list. The empty stub shows only if neither the
  // calendars nor the agenda failed, so that a failure is not taken for a mailbox without orders.
  return (
    <>
      {/* A filter that finds nothing must stay within reach, or it could never be cleared. */}
      {!showLoading && (!isEmpty || selectedFilter) && (
        <div className={styles.filters}>
          <Filter
            chips={mlFilterChips}
            selected={selectedFilter ? [selectedFilter] : []}
            hasCloseMark
            onChipClick={(type) => void selectFilter({ type })}
          />
        </div>
      )}
      <ListPage selection={selectedFilter} isLoading={showLoading}>
        {areCalendarsMissing && <AgendaFailure onRetry={refetchCalendars} />}
        {hasFailed && <AgendaFailure onRetry={refetch} />}
        {!areCalendarsMissing && !hasFailed && isEmpty && (
          <EmptyStateStub
            flexGrow
            paddingX
            mascotVariant={MascotVariant.WITH_ROLLING_EYES}
            title={formatMessage(messages.empty, { nbsp: NBSP })}
            buttonText={formatMessage(messages.goToCalendar)}
            onButtonClick={() => navigateToView(SUPERAPP_DEFAULT_VIEW_MODE, getDateFromUrl())}
            testId={ML_EVENTS_TEST_IDS.GRID_EMPTY}
          />
        )}
        {!isEmpty && (
          <Agenda
            days={days}
            selectedDate={from}
            reactButtons={useReactButtons}
            onEventClick={openEvent}
            onFullDayEventClick={openEvent}
            onCallClick={openCall}
            testId={ML_EVENTS_TEST_IDS.GRID}
            eventTestId={ML_EVENTS_TEST_IDS.ML_EVENT}
            fullDayEventTestId={ML_EVENTS_TEST_IDS.ML_FULL_DAY_EVENT}
          />
        )}
      </ListPage>
    </>
  );
}

/**
 * Outside the tablet year view the spread of false adds nothing, so the tablet key is absent
 * rather than false.
 */
function sendOpenViewStat(): void {
  getVexor().send('onOpenCalendarView', {
    i: 'ml_events',
    dwh: { viewMode: 'MlEvents', ...(IS_TABLET_YEAR_VIEW && { tablet: 'ml_evt_tblt' }) },
  });
}
