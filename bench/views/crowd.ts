import { createEvent } from '../graphql-cache/server-event';

const MINUTE_MS = 60_000;

/** In UTC, which is the zone of the measuring phone. */
export interface Meeting {
  id: string;
  title: string;
  start: number;
  end: number;
}

/** Meetings of 30 to 90 minutes between 08:00 and 20:00, spread over so many days from the given one. */
export function spreadMeetings(firstDay: string, days: number, count: number): Meeting[] {
  return Array.from({ length: count }, (_, index) => {
    const minutes = (index % days) * 1440 + 480 + ((Math.floor(index / days) * 7) % 44) * 15;
    const start = Date.parse(firstDay) + minutes * MINUTE_MS;
    const end = start + (30 + (index % 3) * 30) * MINUTE_MS;
    return { id: `m${start}x${index}`, title: `Встреча ${firstDay} №${index}`, start, end };
  });
}

export function toServerEvent({ id, title, start, end }: Meeting, calendarUid: string) {
  const event = createEvent(0);
  const [from, to] = [start, end].map((time) => new Date(time).toISOString());
  return {
    ...event,
    uid: id,
    title,
    from,
    to,
    recurrenceID: null,
    calendar: { ...event.calendar, uid: calendarUid },
  };
}
