import type { ThemeAppearance } from '@/config';
import type { CalendarDate } from '@/foundation/dates';
import type { CreatePrefill } from '@/navigation';

export type ByAppearance<T> = Readonly<Record<ThemeAppearance, T>>;

/** What the form for a new event opens with. */
export type CreateEventPayload = Pick<
  CreatePrefill,
  | 'title'
  | 'from'
  | 'to'
  | 'fullDay'
  | 'recurrence'
  | 'reminders'
  | 'focus'
  | 'hiddenFields'
  | 'createSource'
  | 'createContent'
  | 'metric'
>;

export type CreateEventAction = (payload: CreateEventPayload) => void;

/** A ready-made event, however it is offered. */
export interface EventTemplate {
  /** Also its name in statistics. */
  id: string;
  buttonText: string;
  backgroundColor: ByAppearance<string>;
  /** The start that it proposes, from the day selected on the screen. */
  getSuggestedDate: (selectedDate: CalendarDate) => Date;
  getCreateEventPayload: (start: Date) => CreateEventPayload;
}

export interface CreateEventSuggestion extends EventTemplate {
  title: string;
  getDescription: (start: Date) => string;
  backgroundImage?: ByAppearance<string>;
}

/** What a screen tells the templates that it offers. */
export interface SuggestionPlace {
  selectedDate: CalendarDate;
  onCreateEvent: CreateEventAction;
  /** The screen's name in statistics. */
  source: string;
}
