/*
 * Asks for the import link and moves on to the naming page, carrying the link in the address
 * rather than in shared state.
 */
import { useNavigate } from 'react-router';
import { getAppSource } from '@/config';
import { IMPORT_CALENDAR, routes } from '@/navigation';
import { TitledNativeRoute, useInitializationAnalytics } from '@/ui/native';
import { setSidebarOpen } from '@/ui/state';
import { useCalendarsPageShell } from '../use-calendars-page-shell';
import { ImportCalendarUrlForm } from './import-calendar-url-form';

const toolbarRoute = new TitledNativeRoute('import/calendar', { title: IMPORT_CALENDAR });

export default function ImportCalendarLinkPage() {
  const navigate = useNavigate();

  useCalendarsPageShell(toolbarRoute);
  useInitializationAnalytics();

  // Closes the sidebar before navigating. The link goes into the location together with the app's
  // source.
  const goToNaming = (url: string) => {
    setSidebarOpen(false);
    void navigate(routes.importCalendar.getLocation(url, getAppSource()));
  };

  return <ImportCalendarUrlForm onAdd={goToNaming} />;
}
