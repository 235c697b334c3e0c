/*
 * Renders a view's page under a date strip that shows a month, a week or nothing, with a toolbar
 * and, when the shown day is away from today, a toast that leads back. The path supplies the
 * view's date and mode, and the strip's actions, built from that same view state, handle picking a
 * day, folding and hiding. Paging the strip changes only local state, so the page keeps its date
 * until a day is picked.
 */
import { memo, type ReactNode, type TouchEvent, useInsertionEffect, useState } from 'react';
import { getAppSource, isBundleOrSuperapp, isRegularWeb, TouchViewMode } from '@/config';
import { classNames, followVerticalSwipe } from '@/kit';
import { lazyComponent } from '@/shell/lazy';
import { getTestIdProps } from '@/ui/test-attributes';
import { useToday, useViewStateFromPathWithSync } from '@/ui/view-state';
import { CurrentTimeToast } from '../frame';
import { isAwayFromToday } from './away-from-today';
import { StripDatePicker } from './calendar/strip-date-picker';
import { StripToolbar } from './strip-toolbar';
import { setFrameVariables } from './strip-variables';
import { useStripActions } from './use-strip-actions';
import styles from './wrapper-with-calendar.module.css';

/**
 * The dynamic import keeps the card out of this module's static imports. It is rendered only in
 * the day view of a bundle or superapp.
 */
const PromoCardContainer = lazyComponent(
  async () => (await import('./promo/promo-card-container')).PromoCardContainer,
);

interface WrapperWithCalendarProps {
  children: ReactNode;
  /** Shades the page's week in the month. */
  currentWeekHoverEnabled?: boolean;
}

/** Puts the date strip above a view: its month, its week or nothing. */
export const WrapperWithCalendar = memo(function WrapperWithCalendar({
  children,
  currentWeekHoverEnabled = true,
}: WrapperWithCalendarProps) {
  const viewState = useViewStateFromPathWithSync();
  const { viewDate, viewMode } = viewState;
  const today = useToday();
  const strip = useStripActions(viewState);
  const { isHidden, isCollapsed, loading } = strip;
  // The date that the strip shows, and the page date it was paged from. With the page on 10 March,
  // paging to April gives April with 10 March as its origin. Once the page moves to 11 March the
  // origins differ, and the strip is set to 11 March during render. The check is by identity, so a
  // date that was a new object on each render would loop.
  const [paged, setPaged] = useState({ date: viewDate, from: viewDate });
  // Another day of the page brings the strip along in the same frame.
  if (paged.from !== viewDate) setPaged({ date: viewDate, from: viewDate });
  const [hasHeader] = useState(() => isRegularWeb(getAppSource()));

  // Before any page under the strip measures itself, or its styles would be worked out twice.
  useInsertionEffect(() => setFrameVariables(hasHeader), [hasHeader]);
  // A downward swipe unfolds the week into the month and the opposite one folds it back. A swipe
  // towards the state that the strip is already in does nothing.
  const foldBySwipe = (start: TouchEvent<HTMLElement>) => {
    // React sets the current target only while the handler runs, so the element is taken now for
    // the callback that comes later.
    const { currentTarget: scroller } = start;
    // Kept from the start of the touch: if the offset has changed by the time the swipe is
    // reported, the gesture scrolled the month and must not fold it.
    const { scrollTop } = scroller;
    followVerticalSwipe(start, (direction) => {
      // Beside the page a month may have to scroll.
      if (scroller.scrollTop === scrollTop && isCollapsed === (direction === 'down')) strip.toggleCollapsed();
    });
  };
  const sizeClass = isCollapsed ? 'WrapperWithCalendarCollapsed' : 'WrapperWithCalendarFull';

  return (
    <>
      {viewMode === TouchViewMode.DAY && isBundleOrSuperapp() && <PromoCardContainer />}
      <div
        className={classNames(styles.view, !isHidden && (isCollapsed ? styles.withWeek : styles.withMonth))}
      >
        <div
          onTouchStart={foldBySwipe}
          className={classNames(
            styles.strip,
            isHidden ? styles.hidden : sizeClass,
            loading && styles.loading,
          )}
          {...getTestIdProps(`wrpr-wth-clnd-hidden-${isHidden}-collapsed-${isCollapsed}`)}
        >
          <StripDatePicker
            value={viewDate}
            viewDate={paged.date}
            onlyCurrentWeek={isCollapsed}
            hideHeader={!hasHeader}
            hoverCurrentWeek={currentWeekHoverEnabled && !isCollapsed}
            isHidden={isHidden}
            loading={loading}
            onChange={strip.goToDay}
            onChangeViewDate={(date) => setPaged({ date, from: viewDate })}
            onTodayClick={strip.goToToday}
            onNext={() => strip.reportPaging('forward')}
            onPrev={() => strip.reportPaging('backward')}
            onToggle={strip.toggleCollapsed}
          />
        </div>
        <div className={styles.page}>{children}</div>
      </div>
      {(isHidden || isCollapsed) && isAwayFromToday(viewMode, viewDate, today) && (
        <CurrentTimeToast
          viewMode={viewMode}
          viewDate={viewDate}
          showArrowToLeft={today < viewDate}
          onClick={strip.goToToday}
        />
      )}
      <StripToolbar
        viewMode={viewMode}
        viewDate={viewDate}
        stripDate={paged.date}
        isHidden={isHidden}
        loading={loading}
        onToggle={strip.toggleHidden}
      />
    </>
  );
});
