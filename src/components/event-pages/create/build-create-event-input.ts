import { type EventInput, writtenFormat } from '@/client/graphql/documents';
import { castIntervalToZone, toAttendeeInput, toConfroomsInput } from '@/components/event-services';
import type { EventFormField, EventFormState } from '@/components/form-model';
import { SPEC_PROJECT, USE_USER_TIMEZONE_FOR_EVENT_DATES } from '@/config/constants';
import { shiftFromTimezone } from '@/foundation/dates';
import { type EveryMember, omitTypename } from '@/foundation/plain-data';
import { checkRule, toRecurrenceInput } from '../to-recurrence-input';

type SentMember =
  Exclude<EventFormField, 'reminder' | 'organizerRole'> | 'reminders' | 'descType' | 'specProject';

/** What the form says of a new event, as the API takes it. */
export type NewEvent = Pick<EventInput, SentMember>;

export function buildCreateEventInput(state: EventFormState, userTimezone: string | undefined): NewEvent {
  checkRule(state);
  // Whole days are held in the form in which they travel.
  const tz = USE_USER_TIMEZONE_FOR_EVENT_DATES && !state.fullDay ? userTimezone : undefined;
  const { from, to } = castIntervalToZone({
    from: state.from,
    to: state.to,
    shouldCast: false,
    zoneFn: shiftFromTimezone,
    tz,
  });
  const rule = toRecurrenceInput(state);
  // It would leave not even the event itself.
  const hasRuleEnded = rule?.until ? Date.parse(rule.until) < from.getTime() : false;

  return omitTypename<EveryMember<NewEvent>>({
    title: state.title,
    description: state.description,
    ...writtenFormat,
    calendar: state.calendar.uid,
    from: from.toISOString(),
    to: to.toISOString(),
    fullDay: state.fullDay,
    recurrence: (!hasRuleEnded && rule) || undefined,
    location: state.location,
    confrooms: toConfroomsInput(state.confrooms),
    call: state.call || undefined,
    // Whoever only owns the calendar is not invited, in case the event ends up in another one.
    attendees: state.attendees
      .filter(({ isOrganizer, isEditable }) => !isOrganizer || isEditable)
      .map(toAttendeeInput),
    attendeesCanInvite: state.attendeesCanInvite,
    attaches: [...state.attaches],
    reminders: state.reminders && [...state.reminders],
    color: state.color,
    note: state.note,
    specProject: SPEC_PROJECT ? state.specProject : undefined,
  });
}
