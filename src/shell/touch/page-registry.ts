import { lazyComponent, lazyPage, lazyScreen } from '@/shell/lazy';
import type { TouchPageRegistry } from './page-props';

/** What the shell draws of the screens, sorted by name. */
export const touchPageRegistry: TouchPageRegistry = {
  CalculateVacationPage: lazyPage(() => import('@/components/vacation/pages/calculate-vacation-page')),
  CatalogStateReader: lazyComponent(() =>
    import('@/components/calendars/catalog/catalog-state-reader').then((code) => code.CatalogStateReader),
  ),
  CongratulationsPage: lazyPage(() => import('@/components/pages/congratulations/congratulations-page')),
  CreateCalendarPage: lazyPage(() => import('@/components/calendars/create/create-calendar-page')),
  CreateEventPage: lazyPage(() => import('@/components/event-pages/create/create-event-page')),
  CreateEventSuggestionsPage: lazyPage(
    () => import('@/components/views/agenda/create-event-suggestions-page'),
  ),
  DraftPage: lazyPage(() => import('@/components/event-pages/drafts/draft-page')),
  EditCalendarPage: lazyPage(() => import('@/components/calendars/edit/edit-calendar-page')),
  EditEventOrganizerPage: lazyPage(
    () => import('@/components/attendees/organizer/edit-event-organizer-page'),
  ),
  EditEventPage: lazyPage(() => import('@/components/event-pages/edit/edit-event-page')),
  ImportCalendarLinkPage: lazyPage(() => import('@/components/calendars/import/import-calendar-link-page')),
  ImportCalendarPage: lazyPage(() => import('@/components/calendars/import/import-calendar-page')),
  InboxPage: lazyPage(() => import('@/components/pages/inbox/inbox-page')),
  Page404: lazyPage(() => import('@/components/event-pages/not-found/not-found-page')),
  PublicCalendarsPage: lazyPage(() => import('@/components/calendars/catalog/public-calendars-page')),
  PublicDayView: lazyScreen(() =>
    import('@/components/calendars/public-day/public-day-view').then((code) => code.PublicDayView),
  ),
  SelectVacationDatePage: lazyPage(() => import('@/components/vacation/pages/select-vacation-date-page')),
  Settings: lazyPage(() => import('@/components/settings/settings-page')),
  Sidebar: lazyComponent(() => import('@/components/sidebar').then((code) => code.Sidebar)),
  TabletViewHeader: lazyComponent(() =>
    import('@/components/views/tablet-header/tablet-view-header').then((code) => code.TabletViewHeader),
  ),
  TutorialPage: lazyPage(() => import('@/components/calendars/tutorial/tutorial-page')),
  TutorialRedirect: lazyComponent(() =>
    import('@/components/calendars/tutorial/tutorial-redirect').then((code) => code.TutorialRedirect),
  ),
  UpdatesPage: lazyPage(() => import('@/components/views/updates/updates-page')),
  ViewHeaderWithAddButton: lazyComponent(() =>
    import('@/components/views/frame/header/view-header-with-add-button').then(
      (code) => code.ViewHeaderWithAddButton,
    ),
  ),
  WeekEventsPage: lazyPage(() => import('@/components/views/week/week-events-page')),
  WrapAgendaPage: lazyPage(() => import('@/components/views/agenda/wrap-agenda-page')),
  WrapDayEventsPage: lazyPage(() => import('@/components/views/day/wrap-day-events-page')),
  WrapMLEventsPage: lazyPage(() => import('@/components/views/mail-events/wrap-ml-events-page')),
  YearPage: lazyPage(() => import('@/components/views/year/year-page')),
};
