/*
 * Shows one day of a shared calendar, without editing. The day comes from the selection hook and
 * feeds both headers, the event query and the hourly sheet; the date picker and the arrows change
 * it through that same hook, so these parts cannot drift apart. A refused link replaces the whole
 * page, while other failures are passed to the sheet as a notice with a retry.
 */
import { useRef } from 'react';
import { DateWithArrowsHeader, DayInCalendarIcon } from '@/components/controls';
import { useDayScrollPosition } from '@/components/views/day';
import { DAY_VIEW_TEST_IDS, DaySheet } from '@/components/views/grid';
import { IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { type CalendarDate, parseDay, toCalendarDate, toClockDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { classNames, Title } from '@/kit';
import { HeaderStyles } from '@/shell/touch';
import { AppText, AppTitle, EmptyStatePicture } from '@/ui/elements';
import { useCurrentTime } from '@/ui/screen';
import { messages } from './messages';
import styles from './public-day.module.css';
import { usePublicDayEvents } from './use-public-day-events';
import { usePublicDaySelection } from './use-public-day-selection';

/**
 * A fixed hour for the scroll hook, which takes a working time; none is loaded for the visitor
 * here.
 */
const WORKING_DAY_START = '09:00:00';

/** All that somebody sees who has come by a calendar's public link. */
export function PublicDayView() {
  const { selectedDate, navigateToDate, navigateToPrevDay, navigateToNextDay } = usePublicDaySelection();
  const dayEvents = usePublicDayEvents(selectedDate);
  // Stands after both hooks, which must run on every render. The events hook stays mounted behind
  // the error screen, so a later successful answer can bring the day back.
  if (dayEvents.isRefused) return <SharedCalendarMainError />;

  return (
    <main className={styles.view}>
      <PublicDayHeader day={selectedDate} onDayChange={navigateToDate} />
      <DateWithArrowsHeader
        day={toClockDate(selectedDate)}
        onPrevDayClick={navigateToPrevDay}
        onNextDayClick={navigateToNextDay}
        testId={DAY_VIEW_TEST_IDS.dateContainer}
        prevDayButtonTestId={DAY_VIEW_TEST_IDS.prevDayButton}
        nextDayButtonTestId={DAY_VIEW_TEST_IDS.nextDayButton}
        viewDateTestId={DAY_VIEW_TEST_IDS.viewDateTestId}
        viewDateNameTestId={DAY_VIEW_TEST_IDS.viewDateTestId}
      />
      <HourlySheet {...dayEvents} day={selectedDate} />
    </main>
  );
}

/**
 * Offers the date through a native input or the web picker. The native one yields text, and text
 * that gives no day, as when the input is cleared, falls back to the day already shown.
 */
function PublicDayHeader({
  day,
  onDayChange,
}: {
  day: CalendarDate;
  onDayChange: (day: CalendarDate) => void;
}) {
  return (
    <header className={classNames(HeaderStyles.header, styles.header)}>
      <div className={styles.spacer} />
      <Title level="2" Component="h1">
        {formatMessage(messages.day)}
      </Title>
      <DayInCalendarIcon
        viewDate={toClockDate(day)}
        hasDateStrip={false}
        isNativeInput={!IS_IFRAME_IN_SILVANO}
        handleDayChangeNative={({ target }) => onDayChange(parseDay(target.value) ?? day)}
        handleDayChangeWeb={(date) => onDayChange(toCalendarDate(date))}
      />
    </header>
  );
}

/**
 * Mounted only while the link is not refused, so the refs and the scroll hook start together with
 * the sheet. `isRefused` arrives with the spread props but is left out here, as the parent has
 * dealt with it.
 */
function HourlySheet({
  day,
  gridEvents,
  fullDayEvents,
  isLoading,
  isFailed,
  refetch,
}: ReturnType<typeof usePublicDayEvents> & { day: CalendarDate }) {
  // Read here and not in the parent, so that renders caused by the clock stay within the sheet.
  const currentTime = useCurrentTime();
  const containerRef = useRef<HTMLDivElement>(null);
  const gridRef = useRef<HTMLDivElement>(null);
  useDayScrollPosition({ containerRef, gridRef, from: day, userWorkingTime: WORKING_DAY_START });

  return (
    <DaySheet
      notice={{ isLoading, isFailed, onRetry: refetch }}
      scrollerRef={containerRef}
      className={styles.sheet}
      day={day}
      events={gridEvents}
      fullDayEvents={fullDayEvents}
      currentTime={currentTime}
      gridRef={gridRef}
    />
  );
}

/**
 * `role="alert"` lets screen readers announce the change when this takes the place of the day.
 */
function SharedCalendarMainError() {
  return (
    <div role="alert" className={classNames(styles.view, styles.error)}>
      <EmptyStatePicture />
      <AppTitle primary level="2" Component="p">
        {formatMessage(messages.invalidLink)}
      </AppTitle>
      <AppText secondary Component="p">
        {formatMessage(messages.askOwner)}
      </AppText>
    </div>
  );
}
