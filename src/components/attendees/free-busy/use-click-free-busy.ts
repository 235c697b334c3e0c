/*
 * Gives the click handler for the schedule button and, for as long as the calling component is
 * mounted, hides that button where there is no grid to show busy times on.
 */
import { useEffect } from 'react';
import { useConfroomsPlanner, useEventFormState, useFreeBusyContext } from '@/components/form-services';
import { ViewName } from '@/config';
import { AppLogger } from '@/telemetry/logger';
import { getVexor } from '@/telemetry/radar';
import { useViewContext } from '@/ui/view-state';

/** Switches the view of everybody's busy time, which only a day or a week can show. */
export function useClickFreeBusy(): () => void {
  const { isConfroomsPlannerOpened, closeConfroomsPlanner } = useConfroomsPlanner();
  const { isVisible, toggleVisible } = useFreeBusyContext();
  const { setIsShowFreeBusyButton } = useEventFormState();
  const { viewMode }: { viewMode: string } = useViewContext();

  // An open planner counts as a grid in any view mode. In a month view the button is therefore
  // hidden only while the planner is closed.
  const hasNoGrid = !isConfroomsPlannerOpened && viewMode !== ViewName.DAY && viewMode !== ViewName.WEEK;
  useEffect(() => {
    if (!hasNoGrid) return;
    setIsShowFreeBusyButton(false);
    // Without this the button would stay hidden after a return to a day or a week, or after
    // unmounting.
    return () => setIsShowFreeBusyButton(true);
  }, [hasNoGrid, setIsShowFreeBusyButton]);

  return () => {
    // This click only closes the planner: nothing is logged or counted, and the visibility stays
    // as it was.
    if (isConfroomsPlannerOpened) return closeConfroomsPlanner();
    AppLogger.get().info('[useClickFreeBusy#toggleFreeBusy] ui event');
    getVexor().send(isVisible ? 'hide_schedule_click' : 'show_schedule_click', {
      dwh: { button_type: 'Old' },
    });
    toggleVisible();
  };
}
