import type { RecurrenceRange } from '@/config';
import type { EventFormState } from '../event-form-state';

/** An open event at one moment. What the person has done is the difference between the two. */
export interface EventEdit {
  /** What stood there before the person changed it; where they changed nothing, the newest copy. */
  seen: EventFormState;
  shown: EventFormState;
}

/**
 * A save that ends without an answer is sent again before the next one, as the same request. If it has arrived, nothing
 * comes of that. Else it is made now: what has changed since is left out of it, and the next save has that.
 */
export interface EventSave extends EventEdit {
  /** What the person answered to the question about the range; absent when nobody asked. */
  recurrenceRange?: RecurrenceRange | null;
  /** A UUID, chosen before the first attempt and kept for every other one at the same save. */
  saveId: string;
  /** Fetches the views' events again even when there is nothing to send. */
  refetchAnyway?: boolean;
  /** The lost one before it. The server may have that one, too. */
  replaced?: EventSave;
}

/** Says where the server finds the event. */
export const PLACE = ['uid', 'calendar', 'recurrenceID'] as const;

export type Place = Pick<EventFormState, (typeof PLACE)[number]>;

export const toTime = ({ recurrenceID }: Pick<Place, 'recurrenceID'>) =>
  recurrenceID ? Date.parse(recurrenceID) : 0;

/** Whether it is one of the times of that series. */
export const isIn = ({ uid, calendar }: Place, series: Place) =>
  uid === series.uid && calendar.uid === series.calendar.uid;

/** When the server's copy was last written. */
export const getWriteTime = ({ updatedAt = '' }: EventFormState): number => Date.parse(updatedAt) || 0;
