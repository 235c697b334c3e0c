/*
 * Builds two sets of event templates for the suggestion grid, one with tinted cards and one with
 * neutral cards. Each template joins a look for both themes with two functions: getSuggestedDate
 * gives a start for a day, and getCreateEventPayload turns a start into a prefilled event. The
 * neutral set is derived from the tinted one, so a change to a tinted template's id, text, icon or
 * functions shows in both.
 */
import { calendarColorTokens as colors } from '@/components/event-colors';
import { SECONDS_IN_WEEK } from '@/foundation/dates';
import { formatMessage } from '@/foundation/messages';
import type { SpriteIconComponent } from '@/kit';
import { Icon24Attendees, Icon24Bell, Icon24Cake, Icon24Repeat } from '@/kit/icons';
import { getNewEventInterval } from '../../frame';
import { messages } from '../suggestions/messages';
import type { ByAppearance, EventTemplate } from '../suggestions/suggestion';
import {
  atHour,
  DAILY_RECURRENCE,
  MONTHLY_RECURRENCE,
  nextDayAtHour,
  prefill,
  QUARTER_HOUR_SECONDS,
  SUGGESTION_DARK_BACKGROUND,
  YEARLY_RECURRENCE,
} from '../suggestions/template-parts';

export interface ActionIcon {
  src: SpriteIconComponent;
  background: string;
  fill: string;
}

export interface GridAction extends EventTemplate {
  icon: ByAppearance<ActionIcon>;
}

/**
 * The icon's background and the card's tint are the same in both themes. Only the icon's fill
 * differs: iconContrast in light, darkFill in dark.
 */
function getLook(src: SpriteIconComponent, background: string, darkFill: string, tint: string) {
  return {
    icon: {
      light: { src, background, fill: colors.iconContrast },
      dark: { src, background, fill: darkFill },
    },
    backgroundColor: { light: tint, dark: tint },
  };
}

export const TINTED_GRID_ACTIONS: readonly GridAction[] = [
  {
    id: 'createAppointment',
    buttonText: formatMessage(messages.createAppointment),
    ...getLook(Icon24Attendees, colors.eventMainSky, colors.eventTextMainSky, colors.backgroundMainSkyTint),
    // Takes just the start of the interval; its end is dropped.
    getSuggestedDate: (day) => getNewEventInterval(day).from,
    getCreateEventPayload: (from) => prefill({ from }, QUARTER_HOUR_SECONDS),
  },
  {
    id: 'reminder',
    buttonText: formatMessage(messages.addReminder),
    ...getLook(Icon24Bell, colors.eventViolet, colors.eventTextViolet, colors.backgroundVioletTint),
    getSuggestedDate: nextDayAtHour(8),
    getCreateEventPayload: (from) => prefill({ from, recurrence: MONTHLY_RECURRENCE }, QUARTER_HOUR_SECONDS),
  },
  {
    id: 'birthday',
    buttonText: formatMessage(messages.noteBirthdays),
    ...getLook(Icon24Cake, colors.eventSea, colors.eventTextSea, colors.backgroundSeaTint),
    getSuggestedDate: atHour(12),
    // The title is looked up when the payload is made, while buttonText is formatted once, as the
    // module loads.
    getCreateEventPayload: (from) =>
      prefill(
        { from, title: formatMessage(messages.birthday), recurrence: YEARLY_RECURRENCE, fullDay: true },
        SECONDS_IN_WEEK,
      ),
  },
  {
    id: 'habits',
    buttonText: formatMessage(messages.formHabit),
    ...getLook(Icon24Repeat, colors.eventOrange, colors.eventTextOrange, colors.backgroundOrangeTint),
    getSuggestedDate: atHour(12),
    getCreateEventPayload: (from) => prefill({ from, recurrence: DAILY_RECURRENCE }, QUARTER_HOUR_SECONDS),
  },
];

/**
 * backgroundColor must stand after the spread, or the tint would win. The copy is shallow: the
 * icon objects are the very ones of the tinted set.
 */
export const NEUTRAL_GRID_ACTIONS: readonly GridAction[] = TINTED_GRID_ACTIONS.map((action) => ({
  ...action,
  backgroundColor: { light: colors.backgroundTertiary, dark: SUGGESTION_DARK_BACKGROUND },
}));
