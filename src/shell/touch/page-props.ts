import type { ReactNode } from 'react';
import type { LazyComponent } from '@/shell/lazy';
import type { CatalogState } from './header/form-header-info';

type NoProps = Record<never, never>;

export interface TutorialRedirectProps {
  /** Where a user who has not seen the tutorial is sent. */
  location: string;
  /** Marks the tutorial as skipped instead of showing it. */
  autoSkip: boolean;
  /** Templates of the pages from which nobody is sent away. */
  excludedPaths: readonly string[];
}

/** What the shell hands to each screen that it draws. */
interface PageProps {
  CalculateVacationPage: NoProps;
  CongratulationsPage: NoProps;
  CreateCalendarPage: NoProps;
  CreateEventPage: NoProps;
  CreateEventSuggestionsPage: NoProps;
  DraftPage: NoProps;
  EditCalendarPage: NoProps;
  EditEventOrganizerPage: NoProps;
  EditEventPage: NoProps;
  ImportCalendarLinkPage: NoProps;
  ImportCalendarPage: NoProps;
  InboxPage: NoProps;
  Page404: { errorType: 'redirect_err' };
  PublicCalendarsPage: NoProps;
  SelectVacationDatePage: NoProps;
  Settings: NoProps;
  TutorialPage: NoProps;
  UpdatesPage: NoProps;
  WeekEventsPage: NoProps;
  WrapAgendaPage: { autoOpenSidebar?: boolean };
  WrapDayEventsPage: NoProps;
  WrapMLEventsPage: NoProps;
  YearPage: NoProps;

  // What stands around the pages, or in their place.
  /** Tells the form header where in the catalogue of public calendars the user is. */
  CatalogStateReader: { children: (catalog: CatalogState) => ReactNode };
  /** The whole app, for a calendar that was opened by a shared link. */
  PublicDayView: NoProps;
  Sidebar: NoProps;
  TabletViewHeader: NoProps;
  TutorialRedirect: TutorialRedirectProps;
  ViewHeaderWithAddButton: NoProps;
}

export type TouchPageRegistry = { [Name in keyof PageProps]: LazyComponent<PageProps[Name]> };
