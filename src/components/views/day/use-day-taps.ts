/*
 * Two kinds of tap on the grid of a day end here: one on an event is counted and then opens that
 * event, one on free space opens the create form with the tapped interval.
 */
import { sendInterestingEventClickStat } from '@/client/models';
import { getCreateContentKey } from '@/components/event-services';
import { type GridCell, type GridEventData, useOpenGridEvent } from '@/components/views/grid';
import { getPlatformName, NewEventSource, superappConfig, TouchViewMode } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED } from '@/config/constants';
import type { Interval } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getVexor } from '@/telemetry/radar';
import { useOpenCreateEventForm } from '@/ui/screen';

/** Where taps on the grid lead. Both functions stay the same, so no card is drawn again for them. */
export function useDayTaps() {
  const openGridEvent = useOpenGridEvent();
  // A tablet stays in the current webview whatever the flag says; other devices do so only while
  // the flag is off.
  const openCreateForm = useOpenCreateEventForm({
    openInCurrentWebview: superappConfig.IS_TABLET || !OPEN_IN_NEW_WEBVIEW_ENABLED,
  });

  const openEvent = useLatestCallback(({ data: event }: GridCell<GridEventData>) => {
    sendInterestingEventClickStat(event.calendar.uid, event.calendar.type, TouchViewMode.DAY);
    openGridEvent(event);
  });

  // The interval goes into the form as it comes, so its length is settled by whoever calls this.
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
