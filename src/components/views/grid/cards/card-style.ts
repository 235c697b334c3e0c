import type { EventCellStyle } from '@/components/event-colors';
import type { StyleWithVariables } from '@/kit';

const cardStyles = new WeakMap<EventCellStyle, StyleWithVariables>();

/** One record for all the cards of one look, so that React sees at a glance that nothing has changed. */
export function toCardStyle(look: EventCellStyle): StyleWithVariables {
  let style = cardStyles.get(look);
  if (!style) {
    style = { ...look.inlineStyles, '--calendarTextColor': look.calendarTextColor };
    cardStyles.set(look, style);
  }
  return style;
}

export function getColorMarkStyle(calendarColor: string, opacity: number): StyleWithVariables {
  return { '--calendarColorMarkColor': calendarColor, '--calendarColorMarkOpacity': opacity };
}
