/*
 * Builds the table of functions that the native bar and menu call by name or number. Most entries
 * send a statistic first and then navigate, open a popup or change the sidebar. Navigation is
 * passed to `steer` as a callback, so it happens only when `steer` runs it. The table is made
 * once, while the date, view and navigation functions change with renders; handlers therefore ask
 * `getScreen()` at the moment they need a value and must not keep an old one.
 */
import { fromUnixTime, isValid } from 'date-fns';
import { useMemo } from 'react';
import { useNavigate } from 'react-router';
import { getAppSource, NativeHandlerName, TouchViewMode } from '@/config';
import { IS_TABLET_YEAR_VIEW, OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import { type CalendarDate, toCalendarDate } from '@/foundation/dates';
import type { VexorParams } from '@/foundation/page';
import { useLatestRef } from '@/foundation/state/react';
import { type CongratulationType, locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { startGoToDrafts } from '@/telemetry/keeper';
import { getVexor } from '@/telemetry/radar';
import { useSteering } from '@/ui/modals/use-steering';
import { setSidebarOpen, toggleTooltip } from '@/ui/state';
import {
  dayInSight,
  setTouchViewModeToStorage,
  useNavigateToView,
  useViewStateFromPath,
} from '@/ui/view-state';
import type { ToolbarHandlers } from './native-routes';
import { CONGRATULATIONS_TOOLBAR_ASSETS, NATIVE_TOOLBAR_ASSETS } from './toolbar-assets';

interface Screen {
  viewDate: CalendarDate;
  viewMode: TouchViewMode;
  navigate: (location: string) => unknown;
  navigateToView: (view: TouchViewMode, day: CalendarDate) => void;
  steer: (go: () => void) => void;
}

function createHandlers(getScreen: () => Screen): ToolbarHandlers {
  // The day in sight goes before the date in the path, which serves only while no such day is set.
  const getShownDay = () => dayInSight.get() ?? getScreen().viewDate;

  function showPage(location: string, isShownAlready = false): void {
    // When the page is already open there is nowhere to navigate, and closing the sidebar is
    // enough to reveal it.
    if (isShownAlready) setSidebarOpen(false);
    else getScreen().steer(() => getScreen().navigate(location));
  }

  function openPage(location: string, asPopup: boolean): void {
    // A popup gets an absolute URL, with the origin in front; the router takes the bare location.
    if (asPopup) MailCoreBridge.get().openPopup(locationService.origin + location);
    else showPage(location);
  }

  const goToView = (view: TouchViewMode, statistic: string, params?: VexorParams) => () => {
    getVexor().send(statistic, params);
    // Runs after the attempt to store the mode has settled, so the day is read then and not at the
    // tap.
    const show = () => getScreen().navigateToView(view, getShownDay());
    // The action reports its failure; a view that cannot be remembered is still shown.
    getScreen().steer(() => void setTouchViewModeToStorage(view).then(show, show));
  };
  const goToGreetings = (kind: CongratulationType) => () =>
    openPage(routes.congratulations.getLocation(kind), OPEN_IN_NEW_WEBVIEW_ENABLED && !IS_TABLET_YEAR_VIEW);
  // One function under two keys: the bridge's own name and the menu's name lead to the same view.
  const goToAgenda = goToView(TouchViewMode.AGENDA, 'onOpenAgendaView');
  const goToDay = goToView(TouchViewMode.DAY, 'onOpenDayView');
  const names = NATIVE_TOOLBAR_ASSETS.handlers;

  // The order gives each function the number by which the native side calls it.
  return {
    [NativeHandlerName.SetSelectedDate]: (seconds) => {
      // The argument arrives as seconds, possibly as text. "abc" becomes NaN and then an invalid
      // date, which the next line drops before it can reach the navigation.
      const date = fromUnixTime(Number(seconds));
      if (!isValid(date)) return;
      // Changes the date alone; the view stays the one shown when the step runs.
      getScreen().steer(() => getScreen().navigateToView(getScreen().viewMode, toCalendarDate(date)));
    },
    [NativeHandlerName.onSelectAgendaView]: goToAgenda,
    [NativeHandlerName.onSelectDayView]: goToDay,
    [names.agenda]: goToAgenda,
    [names.day]: goToDay,
    [names.inbox]: () => {
      getVexor().sendToTrakimo('click_invite', { buttom_source: 'settings' });
      showPage(routes.inbox.getLocation(getAppSource()), Boolean(locationService.isTouchInboxView()));
    },
    [names.updates]: () => {
      getVexor().send('click_updates', { dwh: { buttom_source: 'settings' } });
      showPage(routes.updates.getLocation(getAppSource()), Boolean(locationService.isTouchUpdatesView()));
    },
    [names.calendars]: () => {
      getVexor().sendToTrakimo('click_calendars');
      setSidebarOpen(true);
    },
    [names.settings]: () =>
      openPage(routes.settings.getLocation({ source: getAppSource() }), OPEN_IN_NEW_WEBVIEW_ENABLED),
    [names.mlEvents]: goToView(TouchViewMode.ML_EVENTS, 'onOpenMlEventsView', {
      dwh: { source: 'navigationMenu' },
    }),
    [names.draft]: () => {
      startGoToDrafts();
      getVexor().sendToTrakimo('click_draft');
      // The draft page is given the day and view on screen.
      showPage(routes.draft.getLocation({ date: getShownDay(), view: getScreen().viewMode }));
    },
    [names.birthday]: goToGreetings('birthday'),
    [names.newYear]: goToGreetings('newYear'),
    [names.congratulationAi]: goToGreetings('default'),
    [CONGRATULATIONS_TOOLBAR_ASSETS.handlers.getCongratulationsInfo]: () => {
      getVexor().send('Congratulations_Question_Click');
      void toggleTooltip();
    },
    [names.year]: goToView(TouchViewMode.YEAR, 'onOpenYearView'),
  };
}

/** What the items of the native bar and menu do; one table for the life of the screen. */
export function useToolbarHandlers(): ToolbarHandlers {
  const { viewDate, viewMode } = useViewStateFromPath();
  // Refreshed with every render, while the ref object itself stays the same. That lets the memo
  // below keep one table, and the layout effect that depends on the handlers is not run again for
  // a new date on their account.
  const screen = useLatestRef({
    viewDate,
    viewMode,
    navigate: useNavigate(),
    navigateToView: useNavigateToView(),
    steer: useSteering(),
  });
  return useMemo(() => createHandlers(() => screen.current), [screen]);
}
