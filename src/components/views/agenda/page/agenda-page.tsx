/*
 * Shows one week of the agenda and decides what stands in it: a skeleton, a failure message, an
 * empty state or the list of days. The week is worked out from the path's date, useAgenda loads
 * it, and the flags that come back choose the branch. The list and the scroll restorer share
 * daysRefs, a map from a day to its element. wasShown belongs to the module, so it outlives the
 * page and tells a first visit from a return.
 */
import { memo, useEffect, useRef, useState } from 'react';
import type { FullDayRow, TimedRow } from '@/client/agenda-rows';
import { EVENT_LIST_TEST_IDS } from '@/components/form-model';
import { CalendarType, TouchViewMode } from '@/config';
import {
  AGENDA_CREATE_EVENT_SUGGESTIONS_TOUCH,
  DISABLE_EVENT_SUGGESTIONS,
  IS_TABLET_YEAR_VIEW,
  ONBOARDING_VARIANT,
} from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { lazyComponent } from '@/shell/lazy';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';
import { getVexor } from '@/telemetry/radar';
import { useBackPress, useInitializationAnalytics } from '@/ui/native';
import { getScrollElement, SCROLL_ELEMENT_ID, useOpenCreateEventForm } from '@/ui/screen';
import { getTestIdProps } from '@/ui/test-attributes';
import { getVisibleInterval, useViewStateFromPath } from '@/ui/view-state';
import { getLoadingTimeoutText, LoadNotice, useLoadingTimeoutToast, useViewSwipe } from '../../frame';
import { useAgenda } from '../data/use-agenda';
import { useAgendaEventsAnalytics } from '../data/use-agenda-events-analytics';
import { useCallLinkOpener } from '../data/use-call-link-opener';
import { useReactButtons } from '../data/use-react-buttons';
import { Agenda } from '../list/agenda';
import { getAgendaEmptyStateComponent } from '../onboarding/get-agenda-empty-state-component';
import styles from './agenda-page.module.css';
import { AgendaScrollRestorer } from './agenda-scroll-restorer';
import { AgendaSkeleton } from './agenda-skeleton';
import { useAgendaNavigation } from './use-agenda-navigation';
import { useAgendaSidebar } from './use-agenda-sidebar';
import { useHeaderLink } from './use-header-link';

/** With so many events of their own in a week, people need no templates. */
const ENOUGH_PERSONAL_EVENTS = 5;

/**
 * Chosen once, as the module loads. Made inside the page, it would be a new component type on each
 * render, and React would mount the screen anew every time.
 */
const EmptyWeek = DISABLE_EVENT_SUGGESTIONS
  ? lazyComponent(async () => (await import('./agenda-empty-stub')).AgendaEmptyStub)
  : getAgendaEmptyStateComponent(ONBOARDING_VARIANT);
const AgendaFailure = lazyComponent(async () => (await import('./agenda-failure')).AgendaFailure);

/**
 * Outside the component, so that the list gets the same function on each render.
 */
const getRowTestId = (row: TimedRow) => EVENT_LIST_TEST_IDS.ZEBRA(row.title, row.eventStatus);
const getFullDayRowTestId = (row: FullDayRow) => EVENT_LIST_TEST_IDS.FULL_DAY(row.title);

/** Whoever comes back finds all days at once, with the focus and the scroll position where they were. */
let wasShown = false;

export interface AgendaPageProps {
  /**
   * Also decides what closing the sidebar does: with this set, and the address still that of the
   * calendars, it leads on to today's agenda.
   */
  autoOpenSidebar?: boolean;
}

export const AgendaPage = memo(function AgendaPage({ autoOpenSidebar = false }: AgendaPageProps) {
  const { viewDate } = useViewStateFromPath();
  // Not the path's interval: under the address of the calendars that is the one of the view shown last.
  const { from, to } = getVisibleInterval(TouchViewMode.AGENDA, viewDate);
  const { days, events, isEmpty, loading, loaded, showLoading, hasFailed, refetch } = useAgenda({ from, to });
  // The Map written here is built on every render, but React keeps only the first, so one map
  // serves the page for as long as it is mounted.
  const daysRefs = useRef(new Map<CalendarDate, HTMLElement>());
  const headerLink = useHeaderLink();
  const navigation = useAgendaNavigation(viewDate);
  const openCreateForm = useOpenCreateEventForm();
  const openCall = useCallLinkOpener();
  const { handlers: swipeHandlers } = useViewSwipe({ viewDate, viewMode: TouchViewMode.AGENDA });

  // Read once and kept. The effect below sets wasShown, so reading the variable itself in a later
  // render would turn opensAtSelectedDay off while the first visit still goes on.
  const [isFirst] = useState(!wasShown);

  // Once per mount: a new viewDate alone sends no second stat.
  useEffect(() => {
    wasShown = true;
    sendOpenViewStat();
  }, []);
  useAgendaSidebar(autoOpenSidebar);
  useBackPress(true);
  useBridgeSubscription(BRIDGE_IN_EVENTS.TabPressed, () =>
    getScrollElement()?.scrollTo({ top: 0, behavior: 'smooth' }),
  );
  useInitializationAnalytics({ successCondition: loaded, failureCondition: hasFailed });
  useAgendaEventsAnalytics(days, loading, [viewDate]);
  useLoadingTimeoutToast(loading, getLoadingTimeoutText(!isEmpty));

  // In the same element as the list, so that a swipe works on a week that is still loading.
  if (showLoading) {
    // React treats a fragment without a key at the top of a component as its bare children, so
    // this div and the one below with the same key are one element to it. If just one of them lost
    // the key, the element would be rebuilt when loading ends, and a swipe under way would lose
    // its target.
    return (
      <div key="page" {...swipeHandlers} className={styles.page}>
        <AgendaSkeleton date={viewDate} isFirst={from === viewDate} />
      </div>
    );
  }

  // Events of other calendar types do not count: with 4 personal events the suggestions may still
  // show, with 5 they do not, however many others the week holds.
  const personalEvents = events.filter(({ calendar }) => calendar.type === CalendarType.PERSONAL);
  // A failure takes the place of the list only when there is nothing to show. If some events are
  // there but loaded is false, the list stays and LoadNotice joins it, with a retry. An empty week
  // without a failure gets EmptyWeek.
  return (
    <>
      <div key="page" {...swipeHandlers} id={SCROLL_ELEMENT_ID} className={styles.page}>
        <div className={styles.list} {...getTestIdProps(EVENT_LIST_TEST_IDS.agendaGrid(from, to))}>
          {hasFailed && isEmpty && <AgendaFailure onRetry={refetch} />}
          {!hasFailed && isEmpty && (
            <EmptyWeek
              from={from}
              to={to}
              viewDate={viewDate}
              onCreateEvent={openCreateForm}
              testId={EVENT_LIST_TEST_IDS.EMPTY_STATE}
            />
          )}
          {!isEmpty && (
            <Agenda
              {...headerLink}
              {...navigation}
              days={days}
              selectedDate={viewDate}
              daysRefs={daysRefs}
              opensAtSelectedDay={isFirst}
              reactButtons={useReactButtons}
              onCallClick={openCall}
              isCreateEventSuggestionsShown={
                loaded &&
                AGENDA_CREATE_EVENT_SUGGESTIONS_TOUCH &&
                !DISABLE_EVENT_SUGGESTIONS &&
                personalEvents.length < ENOUGH_PERSONAL_EVENTS
              }
              onCreateEvent={openCreateForm}
              testId={EVENT_LIST_TEST_IDS.VIEW}
              eventTestId={getRowTestId}
              fullDayEventTestId={getFullDayRowTestId}
              pastEventBarTestId={EVENT_LIST_TEST_IDS.PAST_EVENT_BAR}
            />
          )}
        </div>
        <AgendaScrollRestorer viewDate={viewDate} daysHeadersRefs={daysRefs} />
      </div>
      {!isEmpty && !loaded && (
        <LoadNotice view={from} isLoading={loading} isFailed={hasFailed} onRetry={() => void refetch()} />
      )}
    </>
  );
});

/**
 * Spreading false adds no key, so the tablet field is missing, not false, when IS_TABLET_YEAR_VIEW
 * is off.
 */
function sendOpenViewStat(): void {
  getVexor().send('onOpenCalendarView', {
    i: 'agenda',
    dwh: { viewMode: 'Agenda', ...(IS_TABLET_YEAR_VIEW && { tablet: 'agn_tblt' }) },
  });
}
