import { useNavigate } from 'react-router';
import { useAppearance } from '@/client/theme';
import { getAppSource } from '@/config';
import { toLocalDate } from '@/foundation/dates';
import { routes } from '@/navigation';
import type { GridEventData } from './grid-event-data';

export function useOpenGridEvent(): (event: GridEventData) => void {
  const navigate = useNavigate();
  const theme = useAppearance();

  return (event) => {
    void navigate(
      routes.edit.getLocation({
        uid: event.uid,
        calendar: event.calendar.uid,
        recurrenceId: event.recurrenceID,
        theme,
        // Closing the event leads to this date; a full-day event's UTC midnight may lie in the day before.
        from: toLocalDate(event.from, event.fullDay),
        source: getAppSource(),
      }),
    );
  };
}
