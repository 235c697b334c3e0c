import type { ReactElement, Ref } from 'react';
import type { CalendarDate, Interval } from '@/foundation/dates';
import type { ChangedInterval } from '@/ui/state';
import type { GridEventProps } from '../cards/grid-event-props';
import type { GridEventData } from '../grid-event-data';
import type { GridCell } from '../packing/grid-cell';
import type { SlotRect } from './slot-rect';

export interface GridDayColumnProps {
  day: CalendarDate;
  /** Handed back with every tap on free time. */
  dayNumber: number;
  /** The day's timed events. */
  intervals: readonly GridEventData[];
  /** The event that the user is creating; it is packed with the others. */
  tempInterval?: GridEventData;
  virtualEventUri?: string;
  /** The event that is open in the form. */
  activeEventUri?: string;
  updateIntervals?: readonly ChangedInterval[];
  cellView: (cell: GridCell<GridEventData>) => ReactElement<GridEventProps>;
  cellMinHeightMinutes: number;
  freeClickIntervalLengthMinutes: number;
  onFreeTimeClick?: (slot: Interval, dayNumber: number, rect: SlotRect) => void;
  /** For a mouse; a device with a touch screen ignores it. */
  isDndEnabled?: boolean;
  currentTime: Date;
  currentTimeRef?: Ref<HTMLDivElement>;
  width?: number | string;
  /** For a column narrower than the window: its cards then leave out what could never show. */
  maxWidthPx?: number;
  freeColumnWidth?: number;
  isWeekEnd?: boolean;
  forwardRef?: Ref<HTMLDivElement>;
  className?: string;
  freeColumnClassName?: string;
  currentTimeClassName?: string;
  cellsContainerClassName?: string;
  testId?: string;
  cellTestId?: (uri: string) => string;
  timeLineTestId?: string;
}
