import type { DisplayEvent, EventCalendar, NormalizedEvent } from '@/client/models';
import { toLocalDate } from '@/foundation/dates';

type FullEvent = NormalizedEvent<DisplayEvent>;
type Essentials = 'uri' | 'uid' | 'title' | 'from' | 'to' | 'fullDay' | 'status';

/** What the grid draws: a stored event, or one that a view has made up and that lacks the details. */
export type GridEventData = Pick<FullEvent, Essentials> &
  Partial<Omit<FullEvent, Essentials | 'calendar'>> & {
    calendar: Pick<EventCalendar, 'uid' | 'color'> & Partial<EventCalendar>;
  };

export function hasEventEnded(event: GridEventData, now: Date): boolean {
  return now.getTime() > toLocalDate(event.to, event.fullDay).getTime();
}
