/*
 * Follows the mouse over a day column and, after a pause on free time, places the creation hint
 * there. Mouse moves pass through a throttle and become a slot; a slot that no event blocks starts
 * a timer; when the timer fires, the slot and a size are stored as what is shown. The picture is
 * visible only while the stored slot is still the very object under the mouse, so leaving, moving
 * on or a new event in that place hides it at once.
 */
import { addMinutes, max } from 'date-fns';
import { throttle } from 'es-toolkit/compat';
import Fraction from 'fraction.js';
import { type MouseEvent, type ReactElement, type RefObject, useEffect, useMemo, useState } from 'react';
import { DURATION_30_MIN } from '@/components/controls';
import { ViewName } from '@/config';
import {
  ONBOARDING_HOVER_DAY_CELL_HEIGHT_MIN,
  ONBOARDING_HOVER_DAY_DELAY_MS,
  ONBOARDING_HOVER_DAY_THROTTLE_MS,
} from '@/config/constants';
import { type CalendarDate, type Interval, MINUTES_IN_DAY } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useViewContext } from '@/ui/view-state';
import { getFreeClickSlot } from '../column/free-slot';
import { GridCellInset } from '../column/grid-cell-inset';
import { getGridPoint } from '../column/slot-rect';
import { EMPTY_GRID_INSET, type GridInset, ONE, ZERO } from '../geometry/grid-inset';
import { getClockMinute } from '../geometry/wall-clock';
import { zIndexVariables } from '../z-index-variables';
import { GridDayHover, getHoverSize, HoverSize } from './grid-day-hover';
import { loadOnboardingHoverFlag } from './onboarding-hover-flag';

interface CreateEventHover {
  cell: ReactElement;
  handlers: { onMouseMove: (move: MouseEvent) => void; onMouseLeave: () => void };
}

/** Shows a new user, under the mouse, that a click on free time creates an event. */
export function useCreateEventHover(
  isDisabled: boolean,
  isHidden: boolean,
  containerRef: RefObject<HTMLElement | null>,
  day: CalendarDate,
  intervals: readonly Interval[],
): CreateEventHover | undefined {
  const isAllowed = useIsHoverAllowed(isDisabled);
  const { viewMode } = useViewContext();
  const [slot, setSlot] = useState<Interval>();
  const [shown, setShown] = useState<{ slot: Interval; size: HoverSize }>();
  // Worked out on each render, so an event that arrives under a resting mouse takes the slot away.
  // It is the same object as the state, which the timer effect and the visibility check rely on.
  const freeSlot = slot && !intervals.some((event) => isBlocking(event, slot)) ? slot : undefined;

  const hoverAt = useLatestCallback((clientX: number, clientY: number) => {
    if (!containerRef.current) return;
    const { top } = getGridPoint({ clientX, clientY }, containerRef.current);
    const hovered = getFreeClickSlot(top, day, ONBOARDING_HOVER_DAY_CELL_HEIGHT_MIN);
    // Each call makes a new interval. Storing it while the start is unchanged would restart the
    // timer and hide the hint at every small move.
    if (hovered.from.getTime() !== slot?.from.getTime()) setSlot(hovered);
  });
  const throttledHoverAt = useMemo(() => throttle(hoverAt, ONBOARDING_HOVER_DAY_THROTTLE_MS), [hoverAt]);
  // A delayed call must not set state after the column is gone.
  useEffect(() => throttledHoverAt.cancel, [throttledHoverAt]);

  // The cleanup drops the timer when the slot changes, so only a slot that was rested on is shown
  // and reported. A click clears what is shown but not the slot, so the effect does not run again
  // and the hint stays away.
  useEffect(() => {
    if (!freeSlot) return;
    const timer = setTimeout(() => {
      getVexor().send('show_hover_onbor', {
        dwh: { view: viewMode === ViewName.MONTH ? 'month_day' : viewMode },
      });
      setShown({ slot: freeSlot, size: getHoverSize(containerRef.current?.clientWidth ?? 0) });
    }, ONBOARDING_HOVER_DAY_DELAY_MS);
    return () => clearTimeout(timer);
  }, [freeSlot, viewMode, containerRef]);

  // Stands after all the hooks, because their order must be the same in each render.
  if (!isAllowed) return undefined;
  return {
    cell: (
      <GridCellInset
        isTransparent
        inset={shown ? toHoverInset(shown.slot) : EMPTY_GRID_INSET}
        zIndex={zIndexVariables.DRAGGABLE_CELL_HOVER_Z_INDEX}
      >
        <GridDayHover
          isVisible={shown !== undefined && shown.slot === freeSlot && !isHidden}
          size={shown?.size ?? HoverSize.NORMAL}
          onClick={() => setShown(undefined)}
        />
      </GridCellInset>
    ),
    handlers: {
      onMouseMove: ({ clientX, clientY }) => throttledHoverAt(clientX, clientY),
      onMouseLeave() {
        // Must come along with clearing the slot: a throttled call still waiting would set it
        // again after the mouse has left.
        throttledHoverAt.cancel();
        setSlot(undefined);
      },
    },
  };
}

/**
 * The answer is false until the flag has loaded, and stays false without a flag. Disabling takes
 * effect in the same render through the last line, as the state keeps its earlier answer.
 */
function useIsHoverAllowed(isDisabled: boolean): boolean {
  const [isAllowed, setIsAllowed] = useState(false);
  useEffect(() => {
    if (isDisabled) return;
    void loadOnboardingHoverFlag().then((flag) => setIsAllowed(flag?.getCanShowHover() ?? false));
  }, [isDisabled]);
  return isAllowed && !isDisabled;
}

/**
 * An event counts as at least 30 minutes long: one from 10:00 to 10:10 blocks a slot from 10:15,
 * but not one from 10:30. Merely touching does not block.
 */
function isBlocking({ from, to }: Interval, slot: Interval): boolean {
  return from < slot.to && slot.from < max([to, addMinutes(from, DURATION_30_MIN)]);
}

/**
 * Fractions of the whole day, as for cards: a slot from 09:00 has its top at 540/1440, which is
 * 3/8.
 */
function toHoverInset({ from }: Interval): GridInset {
  const top = new Fraction(getClockMinute(from), MINUTES_IN_DAY);
  const height = new Fraction(ONBOARDING_HOVER_DAY_CELL_HEIGHT_MIN, MINUTES_IN_DAY);
  return { top, height, bottom: top.add(height), left: ZERO, width: ONE, right: ONE };
}
