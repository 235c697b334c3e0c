/*
 * Shows one day: a header or a hidden heading, and the sheet with the hour grid and full-day
 * events. The day comes from the path, and it drives the event query, the scroll position, the
 * slide and the swipe. Arrows and swipes share the same two functions for moving to a neighbouring
 * day. Taps on events and on free time go to the handlers from useDayTaps. Statistics, the loading
 * toast and the native hooks run beside this and draw nothing here.
 */
import { memo, useEffect, useRef } from 'react';
import { useCurrentUser } from '@/client/models';
import { DateWithArrowsHeader } from '@/components/controls';
import {
  getLoadingTimeoutText,
  SCROLLER_RENDERED_EVENT,
  useLoadingTimeoutToast,
  useViewSwipe,
} from '@/components/views/frame';
import { DAY_VIEW_TEST_IDS, DaySheet } from '@/components/views/grid';
import { getPlatformName, TouchViewMode } from '@/config';
import { HIDE_DATE_PICKER_IN_TOUCH_VIEWS, IS_TABLET_YEAR_VIEW } from '@/config/constants';
import { formatDayMonth, getWeekdayName } from '@/config/date-texts';
import { toClockDate } from '@/foundation/dates';
import { VisuallyHidden } from '@/kit';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { getVexor } from '@/telemetry/radar';
import { useBackPress, useInitializationAnalytics, useSidebarToggle } from '@/ui/native';
import { useCurrentTime } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { useViewStateFromPath } from '@/ui/view-state';
import styles from './day-events-page.module.css';
import { useDayEvents } from './use-day-events';
import { useDayEventsAnalytics } from './use-day-events-analytics';
import { useDayScrollPosition } from './use-day-scroll-position';
import { useDaySlide } from './use-day-slide';
import { useDayTaps } from './use-day-taps';
import { useOnboardingEvent } from './use-onboarding-event';

/** Stays mounted from day to day, and so does its scroll position. */
export const DayEventsPage = memo(function DayEventsPage({ hideHeader = false }: { hideHeader?: boolean }) {
  const { viewDate: day } = useViewStateFromPath();
  const currentTime = useCurrentTime();
  const { user, loading: isUserLoading } = useCurrentUser();
  const {
    gridEvents,
    fullDayEvents,
    loading: areEventsLoading,
    loaded,
    isFailed,
    refetch,
  } = useDayEvents(day);
  // Only events in the grid switch the onboarding off; full-day events alone don't.
  const { onboardingTempEvent } = useOnboardingEvent({ disableOnboarding: gridEvents.length > 0 });
  const { openEvent, createEvent } = useDayTaps();

  const loading = areEventsLoading || isUserLoading;
  const isEmpty = !gridEvents.length && !fullDayEvents.length;
  // Events that are already there count as ready even while a refetch or the user is still
  // loading. An empty day has to wait until both are done.
  useDayStatistics(!loading || !isEmpty);
  useDayEventsAnalytics([...gridEvents, ...fullDayEvents], loading, [day]);
  useLoadingTimeoutToast(loading, getLoadingTimeoutText(!isEmpty));
  // A 'Poll' event from the bridge reloads the events through the same refetch as the retry
  // button.
  useBridgeSubscription('Poll', refetch);
  useBackPress(true);
  useSidebarToggle();

  const containerRef = useRef<HTMLDivElement>(null);
  const gridRef = useRef<HTMLDivElement>(null);
  // Needs both refs: the container is what scrolls, and the grid is measured to turn an hour into
  // a position. DaySheet attaches them below.
  useDayScrollPosition({ containerRef, gridRef, from: day, userWorkingTime: user.workingTime.from });
  // Announces once, after the first render, that the scroller exists. The void drops the boolean
  // that dispatchEvent returns, since an effect may return nothing but a cleanup function.
  useEffect(() => void window.dispatchEvent(new Event(SCROLLER_RENDERED_EVENT)), []);

  // The slide owns the column, and its pull is handed to the swipe as onPull, so this hook has to
  // come first.
  const { columnRef, pull } = useDaySlide(day);
  const { handlers, prevSwipe, nextSwipe } = useViewSwipe({
    viewDate: day,
    viewMode: TouchViewMode.DAY,
    onPull: pull,
  });

  function switchDay(dest: 'left' | 'right') {
    // Sent for the arrows alone; a finger swipe doesn't pass through here.
    getVexor().send('switch_day', { dwh: { dest } });
    if (dest === 'left') prevSwipe();
    else nextSwipe();
  }

  return (
    <div className={styles.page} {...getTestIdProps(DAY_VIEW_TEST_IDS.view())}>
      {hideHeader ? (
        <VisuallyHidden Component="h1" aria-live="polite">
          {`${formatDayMonth(day)}, ${getWeekdayName(day)}`}
        </VisuallyHidden>
      ) : (
        <DateWithArrowsHeader
          day={toClockDate(day)}
          onPrevDayClick={() => switchDay('left')}
          onNextDayClick={() => switchDay('right')}
          testId={DAY_VIEW_TEST_IDS.dateContainer}
          prevDayButtonTestId={DAY_VIEW_TEST_IDS.prevDayButton}
          nextDayButtonTestId={DAY_VIEW_TEST_IDS.nextDayButton}
          viewDateTestId={DAY_VIEW_TEST_IDS.viewDateTestId}
          viewDateNameTestId={DAY_VIEW_TEST_IDS.viewDateNameTestId}
        />
      )}
      <DaySheet
        notice={{
          isLoading: areEventsLoading && !loaded,
          isFailed,
          onRetry: refetch,
        }}
        scrollerRef={containerRef}
        swipeHandlers={handlers}
        day={day}
        events={gridEvents}
        fullDayEvents={fullDayEvents}
        virtualEvent={onboardingTempEvent}
        currentTime={currentTime}
        onEventClick={openEvent}
        onFreeTimeClick={createEvent}
        headerTop={HIDE_DATE_PICKER_IN_TOUCH_VIEWS ? 0 : -1}
        gridRef={gridRef}
        columnRef={columnRef}
      />
    </div>
  );
});

function useDayStatistics(isReady: boolean): void {
  useInitializationAnalytics({ successCondition: isReady });

  // Sends again whenever readiness returns, for example after moving to a day with nothing cached:
  // it turns false while that day loads, then true.
  useEffect(() => {
    if (isReady) getVexor().send(`dayview-hide_spinner-${getPlatformName()}`);
  }, [isReady]);

  // Once per mount, so moving between days doesn't count as opening the view again. Spreading
  // false adds no key, so tablet is absent outside that mode.
  useEffect(() => {
    const dwh = { viewMode: 'Day', ...(IS_TABLET_YEAR_VIEW && { tablet: 'day_tblt' }) };
    getVexor().send('onOpenCalendarView', { i: 'day', dwh });
  }, []);
}
