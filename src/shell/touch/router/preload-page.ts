import { TouchViewMode } from '@/config';
import { locationService, routes } from '@/navigation';
import { viewModeState } from '@/ui/state';
import { touchPageRegistry } from '../page-registry';
import { findPageRoute } from './page-routes';

const viewPages = {
  [TouchViewMode.AGENDA]: 'WrapAgendaPage',
  [TouchViewMode.DAY]: 'WrapDayEventsPage',
  [TouchViewMode.WEEK]: 'WeekEventsPage',
  [TouchViewMode.ML_EVENTS]: 'WrapMLEventsPage',
  [TouchViewMode.YEAR]: 'YearPage',
} as const;

/** Fetches the code of the first page while the start still waits for other things. */
export function preloadAddressedPage(): void {
  void findPageRoute(locationService.pathname)?.code.preload();
  // The root will most likely open the view that it opens by default.
  preloadRootView();
}

/** The same for a start at the root, whose page is known for sure once the stored view has been read. */
export function preloadRootView(): void {
  if (locationService.pathname !== routes.templates.root) return;
  void touchPageRegistry[viewPages[viewModeState.get().touchViewMode]].preload();
}
