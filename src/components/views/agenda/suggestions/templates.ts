/*
 * Defines the ready-made events that the cards offer. For each one, getSuggestedDate turns the
 * selected day into a start, and that start feeds both the card's description and the form's
 * payload. Titles and button texts are formatted once, when the module loads, while descriptions
 * are formatted on demand. The ids end up in statistics names and React keys, so they must stay
 * distinct.
 */
import { calendarColorTokens } from '@/components/event-colors';
import { EventFormFocusField } from '@/config';
import { formatDayMonth, formatShortTime, getDayOfWeekOrRelative } from '@/config/date-texts';
import { getToday } from '@/config/user-time';
import { getWeekOf, nextDateWithDayOfMonth, SECONDS_IN_WEEK } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import type { CreateEventSuggestion } from './suggestion';
import {
  atHour,
  getCardLook,
  MONTHLY_RECURRENCE,
  nextDayAtHour,
  prefill,
  WEEKLY_RECURRENCE,
  YEARLY_RECURRENCE,
} from './template-parts';

const BILLS_DAY_OF_MONTH = 25;

const describeTimeAndDay = (start: Date) => `${formatShortTime(start)}, ${getDayOfWeekOrRelative(start)}`;
/** The user goes on typing a name. */
const toTitleStart = (text: string) => `${text} `;

export const BIRTHDAY_SUGGESTION: CreateEventSuggestion = {
  id: 'birthday',
  title: formatMessage(messages.birthdays),
  ...getCardLook(calendarColorTokens.backgroundMintTint, 'birthday-bg'),
  // Names the time without the date, since the date is the user's to choose.
  getDescription: (start) => formatMessage(messages.everyYear, { time: formatShortTime(start) }),
  getSuggestedDate: atHour(10),
  // Reminds a week ahead and again at the start.
  getCreateEventPayload: (from) =>
    prefill(
      { from, title: toTitleStart(formatMessage(messages.birthday)), recurrence: YEARLY_RECURRENCE },
      SECONDS_IN_WEEK,
    ),
};

/**
 * The start is 8:00 on the day after the selected one, but the payload is marked as full-day, so
 * the card's description leaves the hour out.
 */
export const FULL_DAY_SUGGESTION: CreateEventSuggestion = {
  id: 'full_day',
  title: formatMessage(messages.fullDay),
  ...getCardLook(calendarColorTokens.backgroundLightSkyTint, 'full-day-bg'),
  getDescription: getDayOfWeekOrRelative,
  getSuggestedDate: nextDayAtHour(8),
  getCreateEventPayload: (from) => prefill({ from, title: '', fullDay: true }),
};

/**
 * The order matters: the strip in the agenda shows just the first entries.
 */
export const CREATE_EVENT_SUGGESTIONS: readonly CreateEventSuggestion[] = [
  BIRTHDAY_SUGGESTION,
  {
    id: 'call',
    title: formatMessage(messages.rememberToCall),
    ...getCardLook(calendarColorTokens.backgroundPurpleTint, 'call-bg'),
    getDescription: describeTimeAndDay,
    getSuggestedDate: nextDayAtHour(12),
    getCreateEventPayload: (from) => prefill({ from, title: toTitleStart(formatMessage(messages.call)) }),
  },
  {
    id: 'tomorrow',
    title: formatMessage(messages.remindTomorrow),
    ...getCardLook(calendarColorTokens.backgroundYellowTint, 'remind-tomorrow-bg'),
    getDescription: describeTimeAndDay,
    // Whatever day is selected: its title says which one is meant.
    getSuggestedDate: () => nextDayAtHour(12)(getToday()),
    getCreateEventPayload: (from) => prefill({ from, title: '' }),
  },
  FULL_DAY_SUGGESTION,
  {
    id: 'pay_bills',
    title: formatMessage(messages.bills),
    ...getCardLook(calendarColorTokens.backgroundSkyTint, 'pay-bills-bg'),
    getDescription: (start) =>
      formatMessage(messages.everyMonth, { time: formatShortTime(start), date: formatDayMonth(start) }),
    // Sets 18:00 on the selected day first, then lets nextDateWithDayOfMonth look for the 25th
    // from there.
    getSuggestedDate: (day) => nextDateWithDayOfMonth(atHour(18)(day), BILLS_DAY_OF_MONTH),
    // The title is already complete, so the focus goes to the start date instead of the default
    // title field.
    getCreateEventPayload: (from) =>
      prefill({
        from,
        title: formatMessage(messages.payBills),
        recurrence: MONTHLY_RECURRENCE,
        focus: EventFormFocusField.dateStart,
      }),
  },
  {
    id: 'every_week',
    title: formatMessage(messages.everyWeek),
    ...getCardLook(calendarColorTokens.backgroundSeaTint, 'every-week-bg'),
    getDescription: (start) => formatMessage(messages.onMondays, { time: formatShortTime(start) }),
    // Goes to the last day of the selected week and then one day on, at 12:00. From a Wednesday,
    // in a week that ends on Sunday, that is the coming Monday, which the description relies on
    // when it speaks of Mondays.
    getSuggestedDate: (day) => nextDayAtHour(12)(getWeekOf(day).to),
    getCreateEventPayload: (from) => prefill({ from, title: '', recurrence: WEEKLY_RECURRENCE }),
  },
];
