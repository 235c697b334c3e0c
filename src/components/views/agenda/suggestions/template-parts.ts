/*
 * Supplies the pieces that event templates are built from: recurrences, functions that turn a day
 * into a start time, the form payload and the look of a card. The values are made once, when the
 * module loads, and shared by the templates, so they must not be changed in place.
 */
import { type FormRecurrence, withRecurrenceDefaults } from '@/components/recurrence';
import { EventFormFocusField, RecurrenceFreq, ReminderType } from '@/config';
import { BASE_STATIC_IMG_URL, IS_IFRAME_IN_SILVANO } from '@/config/constants';
import { type CalendarDate, hoursToMinutes, stepDays, toClockDate } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import type { CreateEventPayload } from './suggestion';

const every = (freq: RecurrenceFreq): FormRecurrence => withRecurrenceDefaults({ freq, interval: 1 });

export const DAILY_RECURRENCE = every(RecurrenceFreq.DAILY);
export const WEEKLY_RECURRENCE = every(RecurrenceFreq.WEEKLY);
export const MONTHLY_RECURRENCE = every(RecurrenceFreq.MONTHLY);
export const YEARLY_RECURRENCE = every(RecurrenceFreq.YEARLY);
/**
 * Overrides the weekdays of the weekly rule and keeps its other defaults.
 */
export const WORKING_DAYS_RECURRENCE: FormRecurrence = {
  ...WEEKLY_RECURRENCE,
  weekdays: (['MO', 'TU', 'WE', 'TH', 'FR'] as const).map((day) => ({ day, offset: 0 })),
};

export const QUARTER_HOUR_SECONDS = 900;

export const SUGGESTION_DARK_BACKGROUND = IS_IFRAME_IN_SILVANO
  ? 'var(--kesto--color_background_secondary)'
  : 'var(--kesto--color_background_tertiary)';

/**
 * Takes the hour first and the day later, so that atHour(10) can serve directly as a template's
 * getSuggestedDate.
 */
export const atHour = (hour: number) => (day: CalendarDate) => toClockDate(day, hoursToMinutes(hour));
export const nextDayAtHour = (hour: number) => (day: CalendarDate) => atHour(hour)(stepDays(day, 1));

/** Every template reminds at the start, and some so many seconds earlier too. */
export function prefill(fields: CreateEventPayload, earlyReminderSeconds?: number): CreateEventPayload {
  // A week, 604800 seconds, gives [604800, 0]; zero or no value gives [0], so there is never a
  // doubled reminder at the start.
  const intervals = earlyReminderSeconds ? [earlyReminderSeconds, 0] : [0];
  // The fields come last, so a template can replace the default focus or reminders.
  return {
    focus: EventFormFocusField.title,
    reminders: intervals.map((interval) => ({ type: ReminderType.push, interval })),
    ...fields,
  };
}

export function getCardLook(lightBackground: string, picture: string) {
  // One name yields both pictures: 'call-bg' needs call-bg.png and call-bg--dark.png.
  const address = `${BASE_STATIC_IMG_URL}onboarding/actions/${picture}`;
  return {
    buttonText: formatMessage(messages.add),
    backgroundColor: { light: lightBackground, dark: SUGGESTION_DARK_BACKGROUND },
    backgroundImage: { light: `${address}.png`, dark: `${address}--dark.png` },
  };
}
