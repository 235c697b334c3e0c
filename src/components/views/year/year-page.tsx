/*
 * Puts the year page together: header, year grid and one bottom button. The active year comes from
 * the year selector and drives the grid, the native toolbar and the choice of button. The fold
 * state is read from storage, and the page stays blank until that is done. The small hooks below
 * handle statistics, the toolbar, waking the web view and the campaign entry.
 */
import { useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import {
  GridYear,
  readVacationState,
  SwipeDirection,
  setVacationCalculationIsOpen,
  useYearSelector,
} from '@/components/vacation';
import { isIOS, MAIN_TOUCH_CONTAINER_ID, TouchViewMode } from '@/config';
import { CALCULATE_VACATION_BUTTON, IS_TABLET_YEAR_VIEW } from '@/config/constants';
import { SpecProjectKind, useSpecProject } from '@/engagement/special-projects';
import { type CalendarDate, readDay } from '@/foundation/dates';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { classNames } from '@/kit';
import { getVexor } from '@/telemetry/radar';
import {
  CustomLabelNativeRoute,
  MINI_CALENDAR_TOOLBAR_ASSETS,
  useInitializationAnalytics,
  useNativeToolbarLayout,
  useSidebarToggle,
} from '@/ui/native';
import { ScrollButtonStyles, useDocumentVisibility, useRunOnceWhenReady } from '@/ui/screen';
import { selectWindowHeight } from '@/ui/state';
import { useNavigateToView, useToday } from '@/ui/view-state';
import { CalculateVacationButton, CurrentYearButton, useOpenVacationDates } from './bottom-buttons';
import { useYearLineCollapsedState } from './use-year-line-collapsed-state';
import styles from './year-page.module.css';
import { YearPageHeader } from './year-page-header';

/** A button would cover today there, and comes only when somebody scrolls back. */
const LOW_WINDOW_PX = 200;

export default function YearPage() {
  const { date, activeYear } = useYearSelector();
  const today = useToday();
  const openingMonth = useOpeningMonth(date, today);
  const { isCollapsed, setIsCollapsed, loading } = useYearLineCollapsedState();
  const navigateToView = useNavigateToView();
  // One ref serves both buttons, because their conditions exclude each other; it is null when
  // neither is drawn.
  const buttonRef = useRef<HTMLElement>(null);

  useEffect(sendOpenViewStat, []);
  // A layout effect, so the state is set before the browser paints the grid.
  useLayoutEffect(leaveVacationPicking, []);
  useYearToolbar(activeYear, isCollapsed, setIsCollapsed);
  useSidebarToggle();
  useWakeUpScroll();
  useSpecProjectEntry();
  useInitializationAnalytics({ successCondition: !loading });

  const hideButton = (isHidden: boolean) => {
    // The second argument sets the class instead of flipping it, so repeated swipes in one
    // direction change nothing.
    if (ScrollButtonStyles.hide) buttonRef.current?.classList.toggle(ScrollButtonStyles.hide, isHidden);
  };
  const isThisYear = activeYear === readDay(today).year;
  // This year in a window 199 px high hides the button; at 200 px, or in another year, it stays.
  const coversToday = useGlobalStateSelector(selectWindowHeight) < LOW_WINDOW_PX && isThisYear;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the button comes when the page has loaded.
  useLayoutEffect(() => hideButton(coversToday), [coversToday, loading]);

  // The hooks must stay above this return, because React needs the same hooks on each render.
  if (loading) return null;
  return (
    <>
      <YearPageHeader isCollapsed={isCollapsed} />
      <GridYear
        key={activeYear}
        year={activeYear}
        selectedDate={today}
        openingMonth={openingMonth}
        setSelectedDate={(date) => navigateToView(TouchViewMode.DAY, date)}
        bottomOffset={!isThisYear || CALCULATE_VACATION_BUTTON}
        handleSwipe={(direction) => hideButton(direction === SwipeDirection.UP)}
      />
      <div className={classNames(styles.bottom, IS_TABLET_YEAR_VIEW && styles.tabletBottom)}>
        {!isThisYear && <CurrentYearButton ref={buttonRef} />}
        {isThisYear && CALCULATE_VACATION_BUTTON && <CalculateVacationButton ref={buttonRef} />}
      </div>
    </>
  );
}

/** The month that one comes from. A year that is chosen here opens at today, or else at its beginning. */
function useOpeningMonth(date: CalendarDate, today: CalendarDate): number {
  // The key changes with navigation, which tells the opening of the page from a year chosen later.
  const { key } = useLocation();
  // State keeps the first key for as long as the page is mounted.
  const [firstKey] = useState(key);
  // Opened on a day in May 2023, the page gives 5. If today is in March 2025, choosing 2025 by
  // navigation gives 3, and choosing 2024 gives 1, because the years differ.
  const { year, month } = readDay(key === firstKey ? date : today);
  return year === readDay(date).year ? month : 1;
}

function sendOpenViewStat(): void {
  // Spreading false adds nothing, so the tablet field is absent elsewhere.
  getVexor().send('onOpenCalendarView', {
    i: 'year',
    dwh: { viewMode: 'Year', ...(IS_TABLET_YEAR_VIEW && { tablet: 'year_tblt' }) },
  });
}

/** After the calculator was open in this web view, taps must open days again, unless the address asks for it. */
function leaveVacationPicking(): void {
  void setVacationCalculationIsOpen({
    isVacationCalculationOpen: readVacationState().isVacationCalculationOpen,
  });
}

function useYearToolbar(
  year: number,
  isCollapsed: boolean,
  setIsCollapsed: (isCollapsed: boolean) => void,
): void {
  // The route is rebuilt when the year or the fold changes. The handler closes over isCollapsed:
  // an old one would set the same state again instead of turning it over.
  const route = useMemo(() => {
    const { icons, handlers } = MINI_CALENDAR_TOOLBAR_ASSETS;
    return new CustomLabelNativeRoute({
      title: String(year),
      image: isCollapsed ? icons.arrowDown : icons.arrowUp,
      handlers: { [handlers.click]: () => setIsCollapsed(!isCollapsed) },
    });
  }, [year, isCollapsed, setIsCollapsed]);
  useNativeToolbarLayout(route);
}

/** A web view that comes back into sight may not paint until something scrolls. */
function useWakeUpScroll(): void {
  const visibility = useDocumentVisibility();
  // Runs on mounting in sight and on each return to it; one pixel is enough to count as a scroll,
  // and a missing container is passed over.
  useEffect(() => {
    if (visibility === 'visible') document.getElementById(MAIN_TOUCH_CONTAINER_ID)?.scrollBy(0, 1);
  }, [visibility]);
}

/** On iOS the campaign's link leads here instead of to the dates. */
function useSpecProjectEntry(): void {
  const { isSpecProject, specProject } = useSpecProject(SpecProjectKind.ZIRE);
  const openVacationDates = useOpenVacationDates();
  // Waits until both conditions hold and then opens the dates once, asking for a popup and handing
  // on the campaign.
  useRunOnceWhenReady(() => openVacationDates(true, specProject), [isSpecProject, isIOS()]);
}
