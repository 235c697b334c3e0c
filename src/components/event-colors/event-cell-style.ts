/*
 * Turns an event's status, colours and state into the inline styles of its card. A look is worked
 * out once and kept in a module-wide map under a key made of the options, so later calls with the
 * same look get the same record. Two sources of colour compete: the event's own token, painted
 * through CSS variables, and the calendar's colour, painted with computed values. The calendar's
 * text colour is worked out in both cases and checked against the grounds it will lie on.
 */
import { AttendeeStatus, type ThemeAppearance } from '@/config';
import { EVENT_COLORS_ENABLED, IS_EMBEDDED, NONACCEPTED_EVENT_COLOR_ENABLED } from '@/config/constants';
import { PAGE_BACKGROUNDS } from '@/kit';
import { useAppearance } from '@/ui/theme';
import {
  type CardColorOptions,
  getEventBackground,
  getEventBorderColor,
  getEventFill,
  getEventStatusTextColor,
  getEventTextColor,
  getEventTokenBackground,
} from './card-colors';
import { toUpperHexColor } from './color-arithmetic';
import { EVENT_COLOR_TOKENS } from './event-color-tokens';
import { keepReadable } from './keep-readable';
import { layOver, parseColor, type Rgba, WHITE } from './rgba';

export interface EventCellStyleOptions extends Omit<CardColorOptions, 'appearance' | 'defaultOpacity'> {
  /** The event's own colour token. */
  eventColor?: string | null;
  /**
   * Left out, the status decides: all but accepted events get a border.
   */
  hasBorder?: boolean;
  /**
   * Read by the hook alone; getEventCellStyle takes its theme as an argument.
   */
  customAppearance?: ThemeAppearance;
  /**
   * Replaces the computed calendar background, but gives way to the event's own colour and to the
   * embedded mode.
   */
  backgroundColor?: string;
}

export interface EventCellStyle {
  /**
   * The background in capital hex, or #000000 where it is a variable or a gradient.
   */
  currentColor: string;
  inlineStyles: Readonly<{
    color: string | undefined;
    background: string | undefined;
    borderColor?: string;
    borderStyle?: 'solid' | 'dashed';
    borderWidth?: string;
  }>;
  showEventColor: boolean;
  /** The text colour of the card's calendar, also where the event has a colour of its own. */
  calendarTextColor: string;
}

/** A thousand cards have a few dozen looks between them. */
const knownStyles = new Map<string, EventCellStyle>();

/** The same record for the same look. For cards drawn by the hundred, which must not each watch the theme. */
export function getEventCellStyle(
  options: EventCellStyleOptions,
  appearance: ThemeAppearance,
): EventCellStyle {
  const { calendarColor, eventStatus, eventColor, isActive, isEdit, isPassed, isResizing } = options;
  // An option that changes the look must be part of this key, or two different looks would share
  // the record of whichever came first.
  const key = `${appearance}|${calendarColor}|${eventStatus}|${eventColor}|${isActive}|${isEdit}|${isPassed}|${isResizing}|${options.hasBorder}|${options.backgroundColor}`;
  let style = knownStyles.get(key);
  if (!style) {
    style = makeCellStyle(options, appearance);
    knownStyles.set(key, style);
  }
  return style;
}

export function useEventCellStyle(options: EventCellStyleOptions): EventCellStyle {
  // Called even when customAppearance wins, because a hook must run on each render.
  const appearance = useAppearance();
  return getEventCellStyle(options, options.customAppearance ?? appearance);
}

function isEventColorShown({ eventColor, eventStatus }: EventCellStyleOptions): boolean {
  if (!EVENT_COLORS_ENABLED || !eventColor || !EVENT_COLOR_TOKENS.has(eventColor)) return false;
  // An unanswered invitation needs a second flag: G05 with NEEDS_ACTION stays in the calendar's
  // colour until that flag is on.
  return eventStatus !== AttendeeStatus.NEEDS_ACTION || NONACCEPTED_EVENT_COLOR_ENABLED;
}

function makeCellStyle(options: EventCellStyleOptions, appearance: ThemeAppearance): EventCellStyle {
  const card = { ...options, appearance, eventStatus: options.eventStatus ?? AttendeeStatus.ACCEPTED };
  const showEventColor = isEventColorShown(card);
  const calendarTextColor = keepReadable(getEventTextColor(card.calendarColor, appearance), getGrounds(card));
  // The status colour serves as a switch here: if there is one, the text gets the readable
  // calendar colour instead of it.
  const color = showEventColor ? 'var(--textColor)' : getEventStatusTextColor(card) && calendarTextColor;
  const background = showEventColor ? getEventTokenBackground(card) : getCalendarBackground(card);
  // An explicit false takes the border off even a declined card, since ?? falls back just for null
  // and undefined.
  const isBordered = card.hasBorder ?? card.eventStatus !== AttendeeStatus.ACCEPTED;
  const border = {
    borderColor: showEventColor ? 'var(--borderColor)' : getEventBorderColor(card),
    borderStyle: showEventColor || card.eventStatus === AttendeeStatus.DECLINED ? 'solid' : 'dashed',
    borderWidth: 'var(--border-width, 1px)',
  } as const;

  return {
    currentColor: toUpperHexColor(background),
    inlineStyles: { color, background, ...(isBordered && border) },
    showEventColor,
    calendarTextColor,
  };
}

type Card = EventCellStyleOptions & { appearance: ThemeAppearance };

function getCalendarBackground(card: Card): string {
  return IS_EMBEDDED ? 'var(--backgroundColor)' : (card.backgroundColor ?? getEventBackground(card));
}

/** What the eye sees behind the text. A forced background that is a variable is a faint tint of the page. */
function getGrounds(card: Card): Rgba[] {
  const page = parseColor(PAGE_BACKGROUNDS[card.appearance]) ?? WHITE;
  const { color, isStriped } = card.backgroundColor
    ? { color: card.backgroundColor, isStriped: false }
    : getEventFill(card);
  const fill = parseColor(color);
  // A variable or a gradient cannot be reckoned with, so the contrast is then measured against the
  // page alone.
  if (!fill || IS_EMBEDDED) return [page];
  // Text on stripes crosses both the stripe and the bare page and must be readable on each. On a
  // white page, a fill of 158, 219, 255 at 0.4 counts as about 216, 241, 255.
  return isStriped ? [layOver(fill, page), page] : [layOver(fill, page)];
}
