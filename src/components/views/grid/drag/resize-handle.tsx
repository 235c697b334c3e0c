/*
 * Draws the grip on the top or bottom edge of a card and turns vertical mouse drags on it into
 * calls of the parent's handlers. The interval being resized comes back in as a prop and sets the
 * grip's height and the tooltip's text. The component itself stores nothing of the drag except the
 * element to listen on.
 */
import { useState } from 'react';
import type { Interval } from '@/foundation/dates';
import { Caption, classNames } from '@/kit';
import { stopPropagationHandler } from '@/ui/screen';
import { getTestDataProps } from '@/ui/test-attributes';
import { getWholeMinutes } from '../cards/card-times';
import { formatMinutesAsClock } from '../geometry/wall-clock';
import styles from './editable-grid-cell-inset.module.css';
import {
  formatDurationText,
  getBottomResizeCircleOffset,
  getResizeRowHeight,
  getResizeRowOffset,
  getTopResizeCircleOffset,
  isResizeTooltipAtDayEdge,
} from './resize-measures';
import { useDragGesture } from './use-drag-gesture';

interface ResizeHandleProps {
  isTop: boolean;
  hasNeighbour: boolean;
  /** The handle is being dragged. */
  isHeld: boolean;
  resizingInterval: Interval | undefined;
  color: string | undefined;
  zIndex: number;
  onStart: () => void;
  onMove: (deltaY: number) => void;
  onEnd: () => void;
}

export function ResizeHandle({
  isTop,
  hasNeighbour,
  isHeld,
  resizingInterval,
  color,
  zIndex,
  onStart,
  onMove,
  onEnd,
}: ResizeHandleProps) {
  // State rather than a ref: setting it renders again, and that render gives the gesture hook the
  // mounted element to listen on.
  const [element, setElement] = useState<HTMLElement | null>(null);
  // Each deltaY is counted from the previous reported move, so the parent has to add them up.
  useDragGesture(element, { onStart, onMove: (_deltaX, deltaY) => onMove(deltaY), onEnd });

  const minutes = resizingInterval ? getWholeMinutes(resizingInterval) : 0;
  const height = getResizeRowHeight(minutes, isTop, hasNeighbour);
  // Zero or negative. A free bottom edge at 60 minutes has height 10 and offset -2, so the row
  // starts at 100% - 8px and its last 2 pixels stick out below.
  const offset = getResizeRowOffset(hasNeighbour);
  const circlePlace = isTop
    ? { top: getTopResizeCircleOffset(hasNeighbour) }
    : { bottom: getBottomResizeCircleOffset(hasNeighbour) };

  return (
    <div
      ref={setElement}
      aria-hidden
      className={styles.handle}
      style={{ height, zIndex, top: isTop ? offset : `calc(100% - ${height}px - ${offset}px)` }}
      data-role="resize-handle"
      onMouseDown={stopPropagationHandler}
      onClick={stopPropagationHandler}
    >
      <span className={styles.circle} style={{ ...circlePlace, borderColor: color ?? 'transparent' }} />
      {isHeld && resizingInterval && !isResizeTooltipAtDayEdge(resizingInterval, isTop) && (
        <Caption
          level="1"
          className={classNames(styles.tooltip, isTop ? styles.above : styles.below)}
          {...getTestDataProps({ 'data-test-time': formatMinutesAsClock(minutes) })}
        >
          {formatDurationText(minutes)}
        </Caption>
      )}
    </div>
  );
}
