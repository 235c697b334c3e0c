/*
 * Draws the week page. The path gives the view date and interval, these give the events, and the
 * grid gets both together with the tap handlers. The load notice reports a first load that is
 * running or has failed, and the toast leads back to today. Grid and toast share one ref to
 * today's column.
 */
import { memo, useEffect, useRef } from 'react';
import { useCurrentUser } from '@/client/models';
import { LoadNotice } from '@/components/views/frame';
import { getPlatformName, NativeRouteName } from '@/config';
import { toCalendarDate } from '@/foundation/dates';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { getVexor } from '@/telemetry/radar';
import {
  useBackPress,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
  VIEW_TITLES,
  ViewMenuNativeRoute,
} from '@/ui/native';
import { setProgrammaticScroll, useCurrentTime, useSkipFirstEffect } from '@/ui/screen';
import { useViewStateFromPathWithSync } from '@/ui/view-state';
import { useWeekEvents } from './data/use-week-events';
import { GridTouchWeek } from './grid/grid-touch-week';
import { useWeekNavigation } from './use-week-navigation';
import { WEEK_GRID_CONTAINER_ID } from './week-constants';
import styles from './week-events-page.module.css';
import { WeekTodayToast } from './week-today-toast';

/**
 * Built once for the module, so that the toolbar hook gets the same route object on each render.
 */
const toolbarRoute = new ViewMenuNativeRoute('week', {
  routeName: NativeRouteName.WEEK,
  selectedOption: VIEW_TITLES.WEEK,
});

export default memo(function WeekEventsPage() {
  const { viewDate, interval } = useViewStateFromPathWithSync();
  const {
    inDayEvents,
    fullDayEvents,
    loading: areEventsLoading,
    loaded,
    error,
    refetchEvents,
  } = useWeekEvents({ interval, viewDate });
  // The user must be loaded as well as the events before an empty week can be taken for the real
  // answer.
  const loading = useCurrentUser().loading || areEventsLoading;
  // Events at hand count as ready even during a load: one full-day event is enough. Without events
  // it waits until loading ends, and then an empty or failed week is ready too.
  const eventsReady = !loading || inDayEvents.length > 0 || fullDayEvents.length > 0;
  const currentTime = useCurrentTime();
  const navigation = useWeekNavigation();
  const currentDayRef = useRef<HTMLDivElement>(null);

  // Failure means that loading has ended without data, so a load still running reports neither
  // outcome.
  useInitializationAnalytics({ successCondition: loaded, failureCondition: !loading && !loaded });
  useWeekStatistics(eventsReady);
  // The first view date is skipped; later changes mark the scroll that follows as the program's
  // own, not the user's.
  useSkipFirstEffect(() => setProgrammaticScroll(true), [viewDate]);
  useBridgeSubscription(BRIDGE_IN_EVENTS.Poll, refetchEvents);
  useNativeToolbarLayout(toolbarRoute);
  useSidebarToggle();
  useBackPress(true);

  return (
    <div className={styles.page}>
      <GridTouchWeek
        currentTime={currentTime}
        events={inDayEvents}
        fullDayEvents={fullDayEvents}
        eventsReady={eventsReady}
        interval={interval}
        selectedDate={viewDate}
        isCurrentDay={viewDate === toCalendarDate(currentTime)}
        currentDayRef={currentDayRef}
        onEventClick={navigation.handleOpenEvent}
        onFreeTimeClick={navigation.handleFreeTimeClick}
        onFreeTimeFullDayClick={navigation.handleFreeTimeFullDayClick}
      />
      <LoadNotice
        view={viewDate}
        scrollElementSelector={`#${WEEK_GRID_CONTAINER_ID}`}
        isLoading={areEventsLoading && !loaded}
        isFailed={Boolean(error) && !loaded}
        onRetry={refetchEvents}
      />
      <WeekTodayToast viewDate={viewDate} isDataLoaded={eventsReady} currentDayRef={currentDayRef} />
    </div>
  );
});

function useWeekStatistics(eventsReady: boolean): void {
  useEffect(() => {
    // Sent when readiness turns true, and again if it is lost and regained, but not on renders
    // between.
    if (eventsReady) getVexor().send(`dayview-hide_spinner-${getPlatformName()}`);
  }, [eventsReady]);

  useEffect(() => {
    getVexor().sendToTrakimo('onOpenCalendarView', { viewMode: 'Week' });
  }, []);
}
