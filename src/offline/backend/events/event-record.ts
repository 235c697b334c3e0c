import type { CalendarType } from '../api/enums';
import type { Calendar, Event, Recurrence } from '../api/schema.generated';

/**
 * "master": a series. "override": a stored exception of one of its occurrences. "no": a single event. The master
 * and its overrides, which share uid and calendar, are called a chain.
 */
export type RecurrenceKind = 'master' | 'override' | 'no';

/** What the store looks events up by; always derived from the event itself. */
export interface EventKeys {
  oid: string;
  shid: string;
  calendarID: string;
  calendarType: CalendarType;
  recurrenceID: string | null;
  fromTs: number;
  toTs: number;
  /** -1 without a `recurrenceID`. */
  recurrenceIdTs: number;
  recurrenceKind: RecurrenceKind;
  spanClass: number;
}

/** What an event knows of its calendar: all of it in an answer, two members in a stored record. */
export type EventCalendar = Pick<Calendar, 'uid' | 'type'> & Partial<Calendar>;

export interface ChosenDays extends Pick<Recurrence, 'weekdays' | 'monthdays' | 'months'> {
  /** By so many days the clocks of the reader are ahead of those by which somebody chose them. */
  ahead: number;
}

export interface StoredRecurrence extends Recurrence {
  /**
   * Those of the `exdates` that nobody took out: the rule names these days, but the series never had a time there. The API
   * knows nothing of it.
   */
  gaps?: string[] | null;
  /** What the rule named before it was put in other words for a reader in another zone. Only the server knows. */
  chosen?: ChosenDays | undefined;
}

/** An event as the store keeps it. */
export interface EventRecord extends Omit<Event, 'calendar' | 'recurrenceID' | 'recurrence'>, EventKeys {
  calendar: EventCalendar;
  recurrence?: StoredRecurrence | null;
  /** The uid of the series whose later part it was. Only the server needs it: others had things of their own there. */
  splitFrom?: string | null;
  /** 1 until the server has sent the event back. */
  __createdInOffline: 0 | 1;
}
