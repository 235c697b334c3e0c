/*
 * Draws an event's title clamped to a number of lines, with its icons in front when it has any.
 * The caller works out lines and line length, so nothing is measured here.
 */
import { classNames, hyphenate, type StyleWithVariables } from '@/kit';
import { getEventTitle } from '@/ui/text';
import type { GridEventData } from '../grid-event-data';
import { getEventTitleClass } from './card-status';
import styles from './grid-event.module.css';
import { GridEventTitleIcons, getTitleIcons } from './grid-event-title-icons';

interface GridEventTitleProps {
  event: GridEventData;
  lines: number;
  /** The length of a line. */
  linePx: number;
  isTouch?: boolean;
}

const ICON_ROOM_PX = 20;

export function GridEventTitle({ event, lines, linePx, isTouch }: GridEventTitleProps) {
  // Asks the same function as `GridEventTitleIcons`, so room is taken off exactly when an icon is
  // drawn: a 100 px line leaves 80 for `hyphenate`.
  const hasIcons = getTitleIcons(event).length > 0;
  const style: StyleWithVariables = { '--line-clamp': lines };
  const title = (
    <span
      className={classNames(styles.title, lines === 1 && styles.oneLine, getEventTitleClass(event))}
      style={style}
      data-role="event-summary"
    >
      {hyphenate(getEventTitle(event.title), hasIcons ? linePx - ICON_ROOM_PX : linePx)}
    </span>
  );
  if (!hasIcons) return title;

  return (
    <span className={styles.titleRow}>
      <GridEventTitleIcons event={event} isTouch={isTouch} />
      {title}
    </span>
  );
}
