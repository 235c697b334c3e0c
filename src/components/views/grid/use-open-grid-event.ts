/*
 * Gives a handler that opens the edit route of a grid event and hands it the day to return to.
 */
import { useNavigate } from 'react-router';
import { getAppSource } from '@/config';
import { parseFullDay, toCalendarDate } from '@/foundation/dates';
import { routes } from '@/navigation';
import { useAppearance } from '@/ui/theme';
import type { GridEventData } from './grid-event-data';

export function useOpenGridEvent(): (event: GridEventData) => void {
  const navigate = useNavigate();
  const theme = useAppearance();

  // This function is new on each render, so an effect or a memoised child that depends on it runs
  // again each time.
  return (event) => {
    void navigate(
      routes.edit.getLocation({
        uid: event.uid,
        calendar: event.calendar.uid,
        recurrenceId: event.recurrenceID,
        theme,
        // Closing the event leads to this day.
        from: event.fullDay ? parseFullDay(event.from) : toCalendarDate(event.from),
        source: getAppSource(),
      }),
    );
  };
}
