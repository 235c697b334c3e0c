import { startTransition, type TouchEventHandler } from 'react';
import { useNavigate } from 'react-router';
import { getAppSource, isRegularWeb, TouchViewMode } from '@/config';
import {
  ENABLED_VIEWS_FOR_SWITCH_VIEW_DATE_BY_SWIPE,
  VIEW_MODE_PAGE_PERCENTAGE_OF_SWIPE_LENGTH,
} from '@/config/constants';
import { type CalendarDate, stepDays, toClockDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { followSideways } from '@/kit';
import { getDateAndViewFromPath, locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { getVexor } from '@/telemetry/radar';
import { useAppearance } from '@/ui/theme';
import { useSwipeBelowToast } from './floating-lines/swipe-below-toast';

const DAYS_PER_STEP: Record<TouchViewMode, number> = { agenda: 7, day: 1, week: 0, mlEvents: 0, yearView: 0 };

type Direction = 'forward' | 'backward';

interface ViewSwipeOptions {
  viewDate: CalendarDate;
  viewMode: TouchViewMode;
  /** How far a finger that set out sideways has come, for the view to follow it; 0 when it lets go. */
  onPull?: (deltaX: number) => void;
}

interface ViewSwipe {
  /** For the scroll container; none in a view that is not swiped. */
  handlers: { onTouchStart: TouchEventHandler } | undefined;
  prevSwipe: () => void;
  nextSwipe: () => void;
}

export function useViewSwipe({ viewDate, viewMode, onPull }: ViewSwipeOptions): ViewSwipe {
  const navigate = useNavigate();
  const appearance = useAppearance();

  function move(direction: Direction) {
    if (viewMode === TouchViewMode.YEAR) return;
    // The address is ahead of the screen while the last step is being drawn; a quick swipe must count from it.
    const shownDate = getDateAndViewFromPath(locationService.pathname).date ?? viewDate;
    const date = stepDays(shownDate, DAYS_PER_STEP[viewMode] * (direction === 'forward' ? 1 : -1));
    const source = getAppSource();
    const location =
      viewMode === TouchViewMode.DAY
        ? routes.dayEvents.getLocation(date, appearance, source)
        : routes.agenda.getLocation(date, appearance, source);
    // The page stays the same, so the next date can be drawn bit by bit, leaving the finger free meanwhile.
    startTransition(() => void navigate(location));
    if (!isRegularWeb(source)) MailCoreBridge.get().sendDateChanged(toClockDate(date).getTime());
  }

  function finishSwipe(deltaX: number) {
    if (Math.abs(deltaX) <= (window.innerWidth * VIEW_MODE_PAGE_PERCENTAGE_OF_SWIPE_LENGTH) / 100) return;
    const direction = deltaX < 0 ? 'forward' : 'backward';
    getVexor().sendToVexor(`swipe_${viewMode}`, {
      dwh: { dest: direction === 'forward' ? 'right' : 'left' },
    });
    getVexor().sendToTrakimo('swipe_date', { view: viewMode.toLowerCase(), action: direction });
    move(direction);
  }

  const onTouchStart: TouchEventHandler = (event) =>
    followSideways(event, {
      onMove: ({ x }) => onPull?.(x),
      onEnd({ x }, isLifted) {
        onPull?.(0);
        if (isLifted) finishSwipe(x);
      },
    });

  const handlers = ENABLED_VIEWS_FOR_SWITCH_VIEW_DATE_BY_SWIPE.includes(viewMode)
    ? { onTouchStart }
    : undefined;
  useSwipeBelowToast(handlers?.onTouchStart);

  return {
    handlers,
    prevSwipe: useLatestCallback(() => move('backward')),
    nextSwipe: useLatestCallback(() => move('forward')),
  };
}
