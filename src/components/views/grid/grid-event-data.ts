import type { DisplayEvent, EventCalendar, NormalizedEvent } from '@/client/models';
import { fullDayToLocalDate, type Interval } from '@/foundation/dates';

type FullEvent = NormalizedEvent<DisplayEvent>;
type Essentials = 'uri' | 'uid' | 'title' | 'from' | 'to' | 'fullDay' | 'status';

/** What the grid draws: a stored event, or one that a view has made up and that lacks the details. */
export type GridEventData = Pick<FullEvent, Essentials> &
  Partial<Omit<FullEvent, Essentials | 'calendar'>> & {
    calendar: Pick<EventCalendar, 'uid' | 'color'> & Partial<EventCalendar>;
  };

/** A full-day event is held as UTC midnights; on the screen its days begin and end with the local ones. */
export function getLocalInterval(event: Pick<GridEventData, 'from' | 'to' | 'fullDay'>): Interval {
  return event.fullDay ? { from: fullDayToLocalDate(event.from), to: fullDayToLocalDate(event.to) } : event;
}

export function hasEventEnded(event: GridEventData, now: Date): boolean {
  return now.getTime() > getLocalInterval(event).to.getTime();
}
