/*
 * Draws one day: packed event cards, a free strip beside them, and the line of the current time
 * when the day is today. Events are packed into columns, flattened into the order of time, and
 * drawn either as plain cells or, with a mouse and dragging enabled, as editable cells that load
 * later. The same packed columns answer a tap on free time, so the proposed slot agrees with the
 * cards on screen. Values that every card needs are computed once here and handed down through a
 * context.
 */
import { type MouseEvent, memo, useMemo, useRef } from 'react';
import { hasTouchSupport } from '@/config';
import { ONBOARDING_HOVER_WEEK_ENABLED, TODAY_ELEMENT_IDS } from '@/config/constants';
import { type Interval, toCalendarDate } from '@/foundation/dates';
import { createGlobalStateSelector } from '@/foundation/state';
import { useGlobalStateSelector } from '@/foundation/state/react';
import { classNames, getLetterScale, type StyleWithVariables } from '@/kit';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';
import { endViewReady, endViewRoute, startOpenFormCreate } from '@/telemetry/keeper';
import { useAnimationFrameBatch } from '@/ui/screen';
import { windowSizeState } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { useAppearance } from '@/ui/theme';
import { useViewContext } from '@/ui/view-state';
import { CardSurroundingsContext } from '../cards/card-surroundings';
import { getDayFractionOfDate } from '../geometry/grid-geometry-service';
import type { GridPoint } from '../geometry/grid-inset';
import { toCssPercent } from '../geometry/percent';
import { useCreateEventHover } from '../hover/use-create-event-hover';
import { compareEventsByTimeThenIdentity } from '../packing/event-order';
import { packEventsIntoColumns, placeEventsInColumns } from '../packing/pack-events-into-columns';
import { getFreeClickSlot, getFreeSlot } from './free-slot';
import { GridCellInset } from './grid-cell-inset';
import styles from './grid-day-column.module.css';
import type { GridDayColumnProps } from './grid-day-column-props';
import { getGridPoint, getSlotRect } from './slot-rect';
import { useCellsInSightFirst } from './use-cells-in-sight-first';

/**
 * Loaded on demand, so devices that never drag do not fetch the code for it.
 */
const EditableCells = lazyComponent(async () => (await import('../drag/editable-cells')).EditableCells);

/** What the ruler and the free strip take of the window. */
const BESIDE_CELLS_PX = 76;

const selectWindowWidth = createGlobalStateSelector(windowSizeState, (size) => size.width);

/** One day of the time grid. */
export const GridDayColumn = memo(function GridDayColumn(props: GridDayColumnProps) {
  const { day, intervals, tempInterval, currentTime, cellView, cellTestId, freeColumnWidth } = props;
  const { cellMinHeightMinutes: minMinutes, freeClickIntervalLengthMinutes: slotMinutes } = props;
  // Points at the box of the cells, not at the whole column: taps, slot rectangles and the hover
  // are all measured against it, even for a tap on the free strip.
  const containerRef = useRef<HTMLDivElement>(null);

  // Without a temporary event the given array itself is passed on. Its identity then stays the
  // same and the packing below is not repeated.
  const events = useMemo(
    () => (tempInterval ? [...intervals, tempInterval] : intervals),
    [intervals, tempInterval],
  );
  const isDraggable = Boolean(props.isDndEnabled) && !hasTouchSupport();
  // Only resize handles ask whom a cell touches, and finding that out is half the work.
  const pack = isDraggable ? packEventsIntoColumns : placeEventsInColumns;
  // `pack` is one of two module functions, so it changes only when dragging is switched on or off.
  // `currentTime` is no dependency, and the moving time line does not pack the day again.
  const columns = useMemo(
    () => pack(events, day, minMinutes, compareEventsByTimeThenIdentity),
    [pack, events, day, minMinutes],
  );
  // In the order of time, which is how a screen reader and the Tab key should meet them.
  const allCells = useMemo(
    () => columns.flat().sort((a, b) => a.data.from.getTime() - b.data.from.getTime()),
    [columns],
  );
  const cells = useCellsInSightFirst(allCells, day, containerRef);

  const appearance = useAppearance();
  const windowWidth = useGlobalStateSelector(selectWindowWidth);
  // Until the window's width is known the limit is infinite, so no card leaves out content for
  // lack of room. A window of 1000 px gives 924. This is an upper bound for a column, not its
  // measured width.
  const maxColumnWidth =
    props.maxWidthPx ?? (windowWidth ? windowWidth - BESIDE_CELLS_PX : Number.POSITIVE_INFINITY);
  const letterScale = getLetterScale();
  // Every card reads this context, and a new object in each render would redraw them all in spite
  // of their `memo`.
  const surroundings = useMemo(
    () => ({ appearance, maxColumnWidth, letterScale }),
    [appearance, maxColumnWidth, letterScale],
  );

  const hover = useCreateEventHover(
    !ONBOARDING_HOVER_WEEK_ENABLED,
    Boolean(props.updateIntervals?.length),
    containerRef,
    day,
    events,
  );

  // The hook is called in every render, as hooks must be, and gets undefined where nothing drags.
  // Until the code has arrived the plain cells are drawn, so events are visible at once.
  const hasMouseCells = useIsLoaded(isDraggable ? EditableCells : undefined) && isDraggable;

  // Shared by the cells and the free strip, which differ only in `getSlot`: the cells look for a
  // gap between cards, the strip takes the step at that height and ignores the events. The
  // telemetry mark comes first so that it covers the search for the slot as well.
  function proposeSlot(click: MouseEvent, getSlot: (point: GridPoint) => Interval) {
    const container = containerRef.current;
    if (!container) return;
    startOpenFormCreate();
    const slot = getSlot(getGridPoint(click, container));
    props.onFreeTimeClick?.(slot, props.dayNumber, getSlotRect(slot, day, minMinutes, container));
  }

  // Compares calendar days with the `currentTime` prop instead of reading the clock, so the time
  // line moves on only when the parent passes a new time.
  const isToday = day === toCalendarDate(currentTime);
  const style: StyleWithVariables = {
    width: props.width ?? '100%',
    '--free-column-width': freeColumnWidth === undefined ? undefined : `${freeColumnWidth}px`,
  };

  return (
    <div
      ref={props.forwardRef}
      className={classNames(styles.column, props.isWeekEnd && styles.weekEnd, props.className)}
      style={style}
      data-day={day}
      data-today={isToday}
      data-role="column"
      {...getTestIdProps(props.testId)}
    >
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: keys create events with the add button. */}
      <div
        ref={containerRef}
        className={classNames(styles.cells, props.cellsContainerClassName)}
        onClick={(click) =>
          proposeSlot(click, (point) => getFreeSlot(columns, point, day, slotMinutes, minMinutes))
        }
        {...hover?.handlers}
      >
        <CardSurroundingsContext value={surroundings}>
          {hasMouseCells ? (
            <EditableCells column={props} cells={cells} />
          ) : (
            cells.map((cell) => (
              <GridCellInset key={cell.data.uri} inset={cell.inset} testId={cellTestId?.(cell.data.uri)}>
                {cellView(cell)}
              </GridCellInset>
            ))
          )}
        </CardSurroundingsContext>
        {hover?.cell}
      </div>
      {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: keys create events with the add button. */}
      <div
        className={classNames(styles.freeStrip, props.freeColumnClassName)}
        onClick={(click) => proposeSlot(click, ({ top }) => getFreeClickSlot(top, day, slotMinutes))}
      />
      {isToday && (
        <div
          id={TODAY_ELEMENT_IDS.CURRENT_TIME}
          ref={props.currentTimeRef}
          className={classNames(styles.timeLine, props.currentTimeClassName)}
          style={{ top: `calc(${toCssPercent(getDayFractionOfDate(currentTime))} - 1px)` }}
          {...getTestIdProps(props.timeLineTestId)}
        />
      )}
      {allCells.length > 0 && <ViewReadyMarks />}
    </div>
  );
});

/** A view counts as ready in the frame that shows its first cards. */
function ViewReadyMarks() {
  // A component of its own, mounted only once the column has cells, so an empty day reports
  // nothing. It draws nothing itself.
  const { viewMode } = useViewContext();
  // With `viewMode` as the dependency the marks are set again when the mode changes, but not on
  // other renders.
  useAnimationFrameBatch(() => {
    endViewReady(viewMode);
    endViewRoute(viewMode);
  }, [viewMode]);
  return null;
}
