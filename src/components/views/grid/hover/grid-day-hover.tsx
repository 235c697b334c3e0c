/*
 * Draws the hint that a click creates an event, with as much text as the column has room for: the
 * icon with two words, with one word, or alone. While invisible it stays in the tree and only
 * takes another class.
 */
import { formatMessage } from '@/foundation/messages';
import { Caption, classNames } from '@/kit';
import { Icon24Add } from '@/kit/icons';
import { messages } from '../messages';
import styles from './grid-day-hover.module.css';

export const HoverSize = { NORMAL: 'normal', SMALL: 'small', EXTRASMALL: 'extrasmall' } as const;
export type HoverSize = (typeof HoverSize)[keyof typeof HoverSize];

/**
 * Both limits belong to the smaller size: 143 gives NORMAL, 142 SMALL, 80 EXTRASMALL. A width of 0
 * also gives EXTRASMALL.
 */
export function getHoverSize(columnWidth: number): HoverSize {
  if (columnWidth > 142) return HoverSize.NORMAL;
  return columnWidth > 80 ? HoverSize.SMALL : HoverSize.EXTRASMALL;
}

interface GridDayHoverProps {
  isVisible: boolean;
  size: HoverSize;
  onClick: () => void;
}

/** Only a picture: the click goes on to the column. */
export function GridDayHover({ isVisible, size, onClick }: GridDayHoverProps) {
  const hasText = size !== HoverSize.EXTRASMALL;
  return (
    <div
      aria-hidden
      className={classNames(styles.hover, !isVisible && styles.hidden, !hasText && styles.iconOnly)}
      onClick={onClick}
    >
      <Icon24Add width={16} height={16} />
      {hasText && (
        <Caption level="1" weight="2">
          {formatMessage(messages.hoverCreate)}
          {size === HoverSize.NORMAL && ` ${formatMessage(messages.hoverEvent)}`}
        </Caption>
      )}
    </div>
  );
}
