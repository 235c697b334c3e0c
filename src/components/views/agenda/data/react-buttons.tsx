/*
 * Puts the answer buttons on an agenda row. The row is reduced to the fields that identify the
 * invitation, the reaction hook supplies the actions for it, and after an answer the reminders are
 * copied with the same invitation and the row's calendar.
 */
import type { AgendaRow } from '@/client/agenda-rows';
import { useCalendar } from '@/client/models';
import { EventReactions } from '@/components/controls';
import {
  useEventReaction,
  useEventReactionErrorHandler,
  useRemindersCopy,
} from '@/components/event-services';
import { toIsoString } from '@/foundation/dates';
import { coreLoggerDispatchAPIError } from '@/foundation/page';

/** The answers to an invitation in a row. */
export function ReactButtons({ event }: { event: AgendaRow }) {
  const { uid, eventStatus, isVirtual } = event;
  // Stays undefined for an event without a recurrence id.
  const recurrenceID = event.recurrenceId ? toIsoString(event.recurrenceId) : undefined;
  const invitation = { uid, calendar: event.calendar, recurrenceID };
  // The row holds only a reference to its calendar; copying reminders takes what this hook gives.
  const { calendar } = useCalendar(event.calendar);
  const { accept, decline, maybe, readHours, keep } = useEventReaction(() => invitation);
  // Shared by the buttons and the copying of reminders, so a failure of either is logged under one
  // name.
  const showFailure = useEventReactionErrorHandler((error) =>
    coreLoggerDispatchAPIError('react-btnslct-o', error),
  );
  const copyReminders = useRemindersCopy(showFailure);

  return (
    <EventReactions
      status={eventStatus}
      uid={uid}
      title={event.title}
      time={event.initialEvent}
      recurrenceId={recurrenceID}
      isVirtual={isVirtual}
      accept={accept}
      decline={decline}
      maybe={maybe}
      readHours={readHours}
      keep={keep}
      onError={showFailure}
      reactionPopupsEnabled
      updateEvent={(answer) => copyReminders(invitation, answer, calendar)}
    />
  );
}
