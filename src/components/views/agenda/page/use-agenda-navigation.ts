/*
 * Gathers the handlers for taps in the agenda: on an event, on a full-day event and on the way to
 * a day's event suggestions. Both kinds of event go through one openRow.
 */
import type { MouseEvent } from 'react';
import { useNavigate } from 'react-router';
import type { AgendaRow } from '@/client/agenda-rows';
import { sendInterestingEventClickStat } from '@/client/models';
import { getAppSource } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED, SHOW_HOLIDAYS } from '@/config/constants';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { useOpenRow } from '../list/use-open-row';

/** Where the taps in the list lead. */
export function useAgendaNavigation(viewDate: CalendarDate) {
  const navigate = useNavigate();

  // The click stat is sent from here, so a tap that never reaches openRow is not counted by it.
  const openRow = useOpenRow(({ calendar, isHoliday }) => {
    sendInterestingEventClickStat(calendar, isHoliday, 'agenda');
    return true;
  });

  return {
    onEventClick: useLatestCallback((row: AgendaRow, event: MouseEvent) => {
      // With SHOW_HOLIDAYS off, a tap on a holiday does nothing here; other events open either
      // way.
      if (SHOW_HOLIDAYS || !row.isHoliday) openRow(row, event, viewDate);
    }),
    onFullDayEventClick: openRow,
    onShowCreateEventSuggestions: (day: CalendarDate) => {
      const location = routes.createEventSuggestions.getLocation(day, getAppSource());
      // The popup is given a full address, so the origin goes before the path. The router needs
      // the path alone.
      if (OPEN_IN_NEW_WEBVIEW_ENABLED) MailCoreBridge.get().openPopup(locationService.origin + location);
      else void navigate(location);
    },
  };
}
