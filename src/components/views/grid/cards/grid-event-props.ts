import type { Ref } from 'react';
import type { CalendarDate, Interval } from '@/foundation/dates';
import type { GridEventData } from '../grid-event-data';
import type { GridCell } from '../packing/grid-cell';
import type { PlainRect } from '../plain-rect';
import type { CardSurroundings } from './card-surroundings';

export const GridEventContainerSize = { S: 'S', M: 'M', L: 'L' } as const;
export type GridEventContainerSize = (typeof GridEventContainerSize)[keyof typeof GridEventContainerSize];

export type GridEventClickHandler = (cell: GridCell<GridEventData>, rect: PlainRect) => void;

export interface GridEventProps {
  cell: GridCell<GridEventData>;
  columnDay?: CalendarDate;
  /** Where days stand side by side, nobody could hear from a card which is its own. */
  dayText?: string;
  isTouch?: boolean;
  className?: string;
  containerRef?: Ref<HTMLButtonElement>;
  /** Keep it the same from one render to the next, or every card is drawn again. */
  onClick?: GridEventClickHandler;
  /** The card shows the view's temporary event. */
  isActive?: boolean;
  /** The event is open in the form. */
  isEdit?: boolean;
  isPassed?: boolean;
  /** A change of the event is being saved. */
  isUpdating?: boolean;
  testId?: string;
  timeFromTestId?: string;
  timeToTestId?: string;
  disableTopContent?: boolean;
  disableBottomContent?: boolean;
  isDndEnabled?: boolean;
  isEmbeddedView?: boolean;
  backgroundColor?: string;
  isDragging?: boolean;
  isResizing?: boolean;
  resizingInterval?: Interval;
  disableShadow?: boolean;
}

/** All that the parts of a card know of it. Handed down as `card`: a provider for each would cost more. */
export interface GridEventContext
  extends GridEventProps,
    Pick<CardSurroundings, 'appearance' | 'letterScale'> {
  event: GridEventData;
  containerSize: GridEventContainerSize;
  /** The cell is no wider than this, in pixels of the usual letters. */
  maxWidth: number;
  /** The minutes of the event that lie in the column's day. */
  visibleMinutes: number;
}
