/*
 * Turns a calendar's colour, the attendee's answer and the state of a card into CSS colours for
 * its background, text, border and shadow. Calendar colours pass through orDefault first.
 * getEventFill settles the background's colour and whether it is striped, and getEventBackground
 * makes CSS of that. Fill and text are opposites: in the light theme the text is darkened and the
 * fill is not, in the dark theme it is the other way round.
 */
import { AttendeeStatus, ThemeAppearance } from '@/config';
import { CALENDAR_DEFAULT_COLOR, IS_EMBEDDED, MISSED_MEETING_NOTICEABLE_DISABLE } from '@/config/constants';
import { darkenColor, toStripes, withAlpha } from './color-arithmetic';
import { toNumericColor } from './to-numeric-color';

export const PASSED_EVENT_ALPHA = 0.4;
/**
 * When embedded, both strengths are 1, so passed and tentative cards are not paler there. Resizing
 * still uses 0.4.
 */
const NORMAL_ALPHA = IS_EMBEDDED ? 1 : 0.9;
const PASSED_ALPHA = IS_EMBEDDED ? 1 : PASSED_EVENT_ALPHA;
const SHADOW_ALPHA = 0.28;

type Color = string | null | undefined;

export interface CardColorOptions {
  calendarColor?: Color;
  appearance?: ThemeAppearance;
  eventStatus?: AttendeeStatus | null;
  isActive?: boolean;
  isEdit?: boolean;
  isPassed?: boolean;
  isResizing?: boolean;
  /** An accepted card is opaque. */
  defaultOpacity?: boolean;
}

/**
 * With || an empty string falls back to the default colour, just as null does.
 */
const orDefault = (color: Color) => toNumericColor(color || CALENDAR_DEFAULT_COLOR);

export function getEventShadowColor(color: Color): string {
  return withAlpha(darkenColor(orDefault(color)), SHADOW_ALPHA);
}

function getEventBackgroundWithAlpha(isPassed: boolean, isResizing: boolean, color: Color): string {
  if (isResizing) return withAlpha(orDefault(color), PASSED_EVENT_ALPHA);
  return withAlpha(orDefault(color), isPassed ? PASSED_ALPHA : NORMAL_ALPHA);
}

export function getEventTextColor(color: Color, appearance: ThemeAppearance = ThemeAppearance.light): string {
  return appearance === ThemeAppearance.dark ? orDefault(color) : darkenColor(orDefault(color));
}

/** The one colour of a card's background, whether it fills the card or comes in stripes. */
export function getEventFill({
  calendarColor,
  appearance,
  eventStatus,
  isActive = false,
  isEdit = false,
  isPassed = false,
  isResizing = false,
  defaultOpacity = false,
}: CardColorOptions): { color: string; isStriped?: boolean } {
  const color = orDefault(calendarColor);
  const themed = appearance === ThemeAppearance.dark ? darkenColor(color) : color;
  // Comes before the answer is looked at, so an active card is opaque even if declined, and a
  // tentative one loses its stripes.
  if (isActive && !isEdit && !isResizing) return { color: themed };

  // A missing answer counts as accepted here, whereas getEventStatusTextColor leaves such a card's
  // text alone.
  switch (eventStatus ?? AttendeeStatus.ACCEPTED) {
    case AttendeeStatus.ACCEPTED:
      if (defaultOpacity) return { color: themed };
      // An active card gets this far only while being edited or resized, and then being over does
      // not make it paler.
      return { color: getEventBackgroundWithAlpha(isPassed && !isActive, isResizing, themed) };
    case AttendeeStatus.TENTATIVE:
      // The true gives a tentative card the strength of a passed one, whether or not it is over.
      return { color: getEventBackgroundWithAlpha(true, isResizing, themed), isStriped: true };
    default:
      // Declined and unanswered cards have no fill; getEventBorderColor has a border colour for
      // them.
      return { color: 'transparent' };
  }
}

export function getEventBackground(options: CardColorOptions): string {
  const { color, isStriped } = getEventFill(options);
  return isStriped ? toStripes(color) : color;
}

/** The background of a card in a colour of its own. */
export function getEventTokenBackground({ eventStatus }: CardColorOptions): string | undefined {
  if (eventStatus === AttendeeStatus.TENTATIVE) return toStripes('rgba(var(--borderColorRGB), 0.4)');
  return eventStatus === AttendeeStatus.ACCEPTED ? 'var(--backgroundColor)' : undefined;
}

export function getEventBorderColor({
  calendarColor,
  eventStatus,
  isActive,
  isEdit,
}: CardColorOptions): string {
  if (isActive && !isEdit) return 'initial';
  switch (eventStatus) {
    case AttendeeStatus.DECLINED:
    case AttendeeStatus.TENTATIVE:
      return orDefault(calendarColor);
    case AttendeeStatus.NEEDS_ACTION:
      return 'var(--kesto--color_text_secondary)';
    default:
      return 'initial';
  }
}

/** Nothing where the card's own style is to decide. */
export function getEventStatusTextColor({
  calendarColor,
  eventStatus,
  appearance,
}: CardColorOptions): string | undefined {
  if (!eventStatus) return undefined;
  if (eventStatus === AttendeeStatus.NEEDS_ACTION && MISSED_MEETING_NOTICEABLE_DISABLE) return undefined;
  return getEventTextColor(calendarColor, appearance);
}
