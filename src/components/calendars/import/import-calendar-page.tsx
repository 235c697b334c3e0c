/*
 * Reads the import link from the path and shows the naming form for it. The page shell and the
 * form are given the same way back, two steps.
 */
import { useLocation } from 'react-router';
import { FlexGrowContainer } from '@/components/event-form';
import { EDIT_CALENDAR_TITLE } from '@/navigation';
import { TitledNativeRoute, useInitializationAnalytics } from '@/ui/native';
import { goBackTwoSteps } from '../settings-navigation';
import { useCalendarsPageShell } from '../use-calendars-page-shell';
import { ImportCalendarForm } from './import-calendar-form';
import { readImportLink } from './read-import-link';

const toolbarRoute = new TitledNativeRoute('import/calendar', { title: EDIT_CALENDAR_TITLE });

export default function ImportCalendarPage() {
  const url = readImportLink(useLocation().pathname);

  useCalendarsPageShell(toolbarRoute, goBackTwoSteps);
  useInitializationAnalytics();

  // Keyed by the link: another link mounts a new form, with fresh values and a new uid.
  return (
    <FlexGrowContainer>
      <ImportCalendarForm key={url} url={url} onClose={goBackTwoSteps} />
    </FlexGrowContainer>
  );
}
