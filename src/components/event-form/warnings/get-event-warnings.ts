/*
 * Works out which warnings apply to an event before it is saved, along with figures for the
 * statistics. The conditions are computed first, then turned into messages, and all messages are
 * dropped if nobody but the organizer takes part. The settings come in as an argument, so the
 * function reads no configuration of its own for them.
 */
import { withoutOrganizer } from '@/components/event-services';
import { type EventFormMode, type EventFormState, getStartInstant } from '@/components/form-model';
import { isTodayInUserZone } from '@/config/user-time';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

export interface WarningSettings {
  warnsOfEmptyTitle: boolean;
  warnsOfEmptyDescription: boolean;
  attendeesMaxCount: number;
}

/** What may be wrong with a meeting. An event without other people has nobody to trouble. */
export function getEventWarnings(
  state: EventFormState,
  mode: EventFormMode | null,
  settings: WarningSettings,
) {
  const { warnsOfEmptyTitle, warnsOfEmptyDescription, attendeesMaxCount } = settings;
  // A new event has nobody to organise it until its calendar is known, and then lists them first.
  const isNew = mode === 'create';
  const { length: count } = isNew ? withoutOrganizer(state.attendees) : state.attendees;
  // The organizer has been taken out of a new event's count, but is still included in that of an
  // existing one.
  const hasOthers = count > (isNew ? 0 : 1);
  const isToday = isTodayInUserZone(getStartInstant(state));
  const noTitle = state.title === '';
  const noDescription = state.description === '';
  // For a new event the 1 puts the organizer back: eight guests give 9, which exceeds a limit of
  // 8.
  const isCrowded = count + 1 > attendeesMaxCount;

  // At most one of the three messages on title and description applies, as their conditions
  // exclude each other. When both are empty, both settings must be on for a message to appear.
  const applying = [
    isToday && messages.startsToday,
    warnsOfEmptyTitle && noTitle && !noDescription && messages.noTitle,
    warnsOfEmptyTitle &&
      warnsOfEmptyDescription &&
      noTitle &&
      noDescription &&
      messages.noTitleAndDescription,
    warnsOfEmptyDescription && noDescription && !noTitle && messages.noDescription,
    isCrowded && messages.tooManyAttendees,
  ];
  // The statistics do not depend on hasOthers, so they can be set while the list of messages is
  // empty.
  return {
    warningMessages: applying.flatMap((text) =>
      hasOthers && text ? formatMessage(text, { attendeesMaxCount }) : [],
    ),
    statistics: {
      is_today: Number(isToday),
      empty_title: Number(noTitle),
      empty_description: Number(noDescription),
      max_attendees: Number(isCrowded),
    },
  };
}
