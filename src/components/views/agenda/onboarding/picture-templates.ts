/*
 * Holds the suggestions of the picture screen: a birthday, a full-day event and a plan for working
 * days. The first two come from the shared templates, so changes there reach this list too.
 */
import { calendarColorTokens } from '@/components/event-colors';
import { formatShortTime } from '@/config/date-texts';
import { SECONDS_IN_WEEK } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../suggestions/messages';
import type { CreateEventSuggestion } from '../suggestions/suggestion';
import {
  atHour,
  getCardLook,
  prefill,
  QUARTER_HOUR_SECONDS,
  WORKING_DAYS_RECURRENCE,
  YEARLY_RECURRENCE,
} from '../suggestions/template-parts';
import { BIRTHDAY_SUGGESTION, FULL_DAY_SUGGESTION } from '../suggestions/templates';

export const PICTURE_TEMPLATES: readonly CreateEventSuggestion[] = [
  {
    ...BIRTHDAY_SUGGESTION,
    getSuggestedDate: atHour(12),
    // Like the date above, this stands after the spread and so replaces the shared birthday's own;
    // the rest of that suggestion stays.
    getCreateEventPayload: (from) =>
      prefill(
        { from, title: formatMessage(messages.birthday), recurrence: YEARLY_RECURRENCE },
        SECONDS_IN_WEEK,
      ),
  },
  FULL_DAY_SUGGESTION,
  {
    id: 'working_days',
    title: formatMessage(messages.planDay),
    ...getCardLook(calendarColorTokens.backgroundOrangeTint, 'plan-the-day-bg'),
    // Formats the start it is given, so the text follows that time and is not tied to the nine
    // o'clock below.
    getDescription: (start) => formatMessage(messages.onWorkingDays, { time: formatShortTime(start) }),
    getSuggestedDate: atHour(9),
    getCreateEventPayload: (from) =>
      prefill(
        { from, title: formatMessage(messages.planDay), recurrence: WORKING_DAYS_RECURRENCE },
        QUARTER_HOUR_SECONDS,
      ),
  },
];
