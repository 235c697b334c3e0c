import { useNavigate } from 'react-router';
import { sendInterestingEventClickStat } from '@/client/models';
import { useOpenCreateEventForm } from '@/client/screen';
import { useAppearance } from '@/client/theme';
import { getCreateContentKey } from '@/components/services';
import { type GridCell, type GridEventData, getLocalInterval } from '@/components/views/grid';
import { getAppSource, getPlatformName, NewEventSource, superappConfig, TouchViewMode } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import type { Interval } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { routes } from '@/navigation';
import { getVexor } from '@/telemetry/radar';

/** Where taps on the grid lead. Both functions stay the same, so no card is drawn again for them. */
export function useDayTaps() {
  const navigate = useNavigate();
  const theme = useAppearance();
  const openCreateForm = useOpenCreateEventForm({
    openInCurrentWebview: superappConfig.IS_TABLET || !OPEN_IN_NEW_WEBVIEW_ENABLED,
  });

  const openEvent = useLatestCallback(({ data: event }: GridCell<GridEventData>) => {
    sendInterestingEventClickStat(event.calendar.uid, event.calendar.type, TouchViewMode.DAY);
    void navigate(
      routes.edit.getLocation({
        uid: event.uid,
        calendar: event.calendar.uid,
        recurrenceId: event.recurrenceID,
        theme,
        // Closing the event leads to this date; a full-day event's UTC midnight may lie in the day before.
        from: getLocalInterval(event).from,
        source: getAppSource(),
      }),
    );
  });

  const createEvent = useLatestCallback(({ from, to }: Interval) => {
    getVexor().send('click_grid');
    openCreateForm({
      from,
      to,
      createContent: getCreateContentKey(NewEventSource.DAY_FREE_SPACE, getPlatformName()),
    });
  });

  return { openEvent, createEvent };
}
