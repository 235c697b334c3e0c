/*
 * Turns a person or a room, with the busy intervals found for them, into one timeline row; both
 * kinds share one converter, and without intervals the row has no meetings.
 */
import type { BusyInterval, ByConfroomId, Confroom, ConfroomFreeBusy } from '../api/records';
import type { ScheduleRow, TimelineMeeting } from '../timeline/timeline-records';
import type { PlannerAttendee, UserFreeBusy } from './planner-props';

function toTimelineMeeting({ from, to, ownerEmail }: BusyInterval): TimelineMeeting {
  const [start, end] = [new Date(from), new Date(to)];
  // start and startTime are the same Date object, as are end and endTime, so changing one in place
  // changes its twin.
  return { id: 1, start, startTime: start, end, endTime: end, ownerEmail };
}

export function toAttendeeRow(
  { id, email, name, avatar }: PlannerAttendee,
  busy: readonly UserFreeBusy[] = [],
): ScheduleRow {
  // Addresses are matched in lower case, and the first entry that matches wins.
  return {
    id,
    label: 'user',
    // The server names somebody it does not know by the address.
    name: name && name !== email ? `${name} (${email})` : email,
    photo: avatar,
    meetings:
      busy.find(({ user }) => user.toLowerCase() === email.toLowerCase())?.freeBusy.map(toTimelineMeeting) ??
      [],
  };
}

export function toConfroomRow(
  { id, name, capacity, daysLimit }: Confroom,
  busy: ByConfroomId<ConfroomFreeBusy> = {},
): ScheduleRow {
  const meetings = busy[id]?.freeBusy?.map(toTimelineMeeting) ?? [];
  return { id, label: 'confroom', name, capacity, daysLimit, meetings };
}
