import { getEventTitle } from '@/client/text';
import { classNames, type StyleWithVariables } from '@/kit';
import type { GridEventData } from '../grid-event-data';
import { getEventTitleClass } from './card-status';
import styles from './grid-event.module.css';
import { GridEventTitleIcons, getTitleIcons } from './grid-event-title-icons';

interface GridEventTitleProps {
  event: GridEventData;
  lines: number;
  isTouch?: boolean;
}

export function GridEventTitle({ event, lines, isTouch }: GridEventTitleProps) {
  const style: StyleWithVariables = { '--line-clamp': lines };
  const title = (
    <span
      className={classNames(styles.title, getEventTitleClass(event))}
      style={style}
      data-role="event-summary"
    >
      {getEventTitle(event.title)}
    </span>
  );
  if (!getTitleIcons(event).length) return title;

  return (
    <span className={styles.titleRow}>
      <GridEventTitleIcons event={event} isTouch={isTouch} />
      {title}
    </span>
  );
}
