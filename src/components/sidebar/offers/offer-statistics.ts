/*
 * Reports to telemetry the calendars offered to the user and the answers given. Both reports send
 * one total and one event per calendar.
 */
import type { ListedCalendar } from '@/client/models';
import { Access, CalendarReactionStatus } from '@/config';
import { getVexor } from '@/telemetry/radar';

/**
 * Any access other than WRITE is reported as viewing.
 */
function describeOffer({ access, owner }: ListedCalendar) {
  return { mode: access === Access.WRITE ? 'editing' : 'viewing', owner: owner.email };
}

export function countShownOffers(calendars: readonly ListedCalendar[]): void {
  // Sent for an empty list too, with a count of 0; three offers make four events in all.
  getVexor().send('needs_action_calendars_count', { calendarsCount: calendars.length });
  for (const calendar of calendars)
    getVexor().send('show_invitation_calendar', { dwh: describeOffer(calendar) });
}

export function countAnsweredOffers(
  calendars: readonly ListedCalendar[],
  status: CalendarReactionStatus,
): void {
  // Without this an empty answer would still send a total of 0.
  if (calendars.length === 0) return;
  const answer = status === CalendarReactionStatus.ACCEPT ? 'accept' : 'reject';
  for (const calendar of calendars) {
    getVexor().send('answer_invitation_calendar', { dwh: { answer, ...describeOffer(calendar) } });
  }
  getVexor().send(`needs_action_calendars_${status.toLowerCase()}`, { count: calendars.length });
}
