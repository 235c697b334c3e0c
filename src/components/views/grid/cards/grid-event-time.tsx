/*
 * Renders the bottom row of a card: start and end of the event, then its place, then any icons
 * handed in. The times sit in spans of their own so that each can carry its own test id.
 */
import type { ReactElement } from 'react';
import { SHOW_EVENT_LOCATION_ON_GRID } from '@/config/constants';
import { MIDDLE_DOT } from '@/foundation/messages';
import { classNames } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { formatClock } from '../geometry/wall-clock';
import { getCardDisplayInterval } from './card-times';
import styles from './grid-event.module.css';
import type { GridEventContext } from './grid-event-props';

interface GridEventTimeProps {
  card: GridEventContext;
  icons: readonly ReactElement[];
  className?: string;
}

/** The bottom row of a card. Each of its parts shows whole or not at all. */
export function GridEventTime({ card, icons, className }: GridEventTimeProps) {
  const { from, to } = getCardDisplayInterval(card.event, card.resizingInterval);
  // `place` is falsy when the constant is off or when the location is missing or has an empty
  // description. The middle dot is drawn together with it, so no separator is left hanging after
  // the times.
  const place = SHOW_EVENT_LOCATION_ON_GRID && card.event.location?.description;

  return (
    <span className={classNames(styles.bottomRow, className)}>
      <span>
        <span {...getTestIdProps(card.timeFromTestId)}>{formatClock(from)}</span>
        {' – '}
        <span {...getTestIdProps(card.timeToTestId)}>{formatClock(to)}</span>
      </span>
      {place && <span className={styles.place}>{` ${MIDDLE_DOT} ${place}`}</span>}
      {icons.length > 0 && <span className={styles.icons}>{icons}</span>}
    </span>
  );
}
