/*
 * Fills a card with its title and, below it, a row of time and icons. Both sizes come from the
 * caller: `lines` limits the title, `innerHeight` helps decide whether the row is drawn.
 */
import { getLineWidth, mayHaveBottomRow } from './card-room';
import { buildGridEventIcons } from './grid-event-icon';
import type { GridEventContext } from './grid-event-props';
import { GridEventTime } from './grid-event-time';
import { GridEventTitle } from './grid-event-title';

interface EventContentDefaultProps {
  card: GridEventContext;
  lines: number;
  /**
   * In pixels of the usual letters; below 36 (14 + 22) the bottom row is left out.
   */
  innerHeight: number;
}

export function EventContentDefault({ card, lines, innerHeight }: EventContentDefaultProps) {
  return (
    <>
      {!card.disableTopContent && (
        <GridEventTitle event={card.event} lines={lines} linePx={getLineWidth(card)} isTouch={card.isTouch} />
      )}
      {mayHaveBottomRow(card, innerHeight) && (
        <GridEventTime card={card} icons={buildGridEventIcons(card.event)} />
      )}
    </>
  );
}
