/*
 * Shows the form for a new calendar as a page of its own, once the current user is known, and
 * decides where closing it leads.
 */
import { useCurrentUser } from '@/client/models';
import { FlexGrowContainer } from '@/components/event-form';
import { getAppSource, isRegularWeb } from '@/config';
import { CREATE_CALENDAR_TITLE } from '@/navigation';
import { TitledNativeRoute, useInitializationAnalytics } from '@/ui/native';
import { useCloseEventForm } from '@/ui/screen';
import { CalendarFormSkeleton } from '../form/calendar-form-skeleton';
import { goBackFromSettings } from '../settings-navigation';
import { useCalendarsPageShell } from '../use-calendars-page-shell';
import { CreateCalendarForm } from './create-calendar-form';

const toolbarRoute = new TitledNativeRoute('create/calendar', { title: CREATE_CALENDAR_TITLE });

export default function CreateCalendarPage() {
  const closeForm = useCloseEventForm({ needToggleSidebar: true });
  // The form takes its owner once, when it opens.
  const { loaded, loading } = useCurrentUser();

  useCalendarsPageShell(toolbarRoute);
  useInitializationAnalytics();

  // Only a load still under way holds the form back. If it ends without a user, the form opens
  // anyway instead of leaving the skeleton up for good.
  if (!loaded && loading) return <CalendarFormSkeleton />;
  // Regular web closes as the event form does; everywhere else the way back leads through the
  // settings.
  return (
    <FlexGrowContainer>
      <CreateCalendarForm onClose={isRegularWeb(getAppSource()) ? closeForm : goBackFromSettings} />
    </FlexGrowContainer>
  );
}
