/*
 * Shows the edit form of the calendar whose uid is in the route. The uid goes to
 * useEditedCalendar, and its answer picks one of three views: a skeleton, a stub with a way back,
 * or the form. Closing the form and pressing the stub's button lead to the same place.
 */
import { useParams } from 'react-router';
import { useIsStuck } from '@/client/network';
import { FlexGrowContainer } from '@/components/event-form';
import { formatMessage } from '@/foundation/messages';
import { EDIT_CALENDAR_TITLE } from '@/navigation';
import { EmptyStateStub } from '@/ui/elements';
import { TitledNativeRoute, useInitializationAnalytics } from '@/ui/native';
import { CalendarFormSkeleton } from '../form/calendar-form-skeleton';
import { goBackFromSettings } from '../settings-navigation';
import { useCalendarsPageShell } from '../use-calendars-page-shell';
import { EditCalendarForm } from './edit-calendar-form';
import { messages } from './messages';
import { useEditedCalendar } from './use-edited-calendar';

const toolbarRoute = new TitledNativeRoute('edit/calendar', { title: EDIT_CALENDAR_TITLE });

export default function EditCalendarPage() {
  const { uid = '' } = useParams();
  const { calendar, loading } = useEditedCalendar(uid);
  // A load that hangs keeps loading true, so this is what lets the page give up on the skeleton.
  const isStuck = useIsStuck(loading);

  useCalendarsPageShell(toolbarRoute);
  // While loading without a calendar neither condition holds, so a stuck load shows the stub but
  // is not yet counted as a failure.
  useInitializationAnalytics({
    successCondition: Boolean(calendar),
    failureCondition: !loading && !calendar,
  });

  if (!calendar && loading && !isStuck) return <CalendarFormSkeleton />;
  if (!calendar)
    return (
      <EmptyStateStub
        flexGrow
        paddingX
        title={formatMessage(messages.notLoaded)}
        buttonText={formatMessage(messages.back)}
        onButtonClick={goBackFromSettings}
      />
    );
  // A calendar at hand is shown even while loading goes on. The key remounts the form for another
  // uid, so no edits carry over.
  return (
    <FlexGrowContainer>
      <EditCalendarForm key={uid} calendar={calendar} onClose={goBackFromSettings} />
    </FlexGrowContainer>
  );
}
