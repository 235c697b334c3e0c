import type { MouseEvent } from 'react';
import { useNavigate } from 'react-router';
import type { AgendaRow } from '@/client/agenda-rows';
import { sendInterestingEventClickStat } from '@/client/models';
import { getAppSource } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED, SHOW_HOLIDAYS } from '@/config/constants';
import { useLatestCallback } from '@/foundation/state/react';
import { getSearchParams, locationService, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { isButtonOrLinkElement } from '../list/is-button-or-link-element';

/** Where the taps in the list lead. */
export function useAgendaNavigation(viewDate: Date) {
  const navigate = useNavigate();

  function openEvent(row: AgendaRow, { target }: MouseEvent, from?: Date): void {
    if (isButtonOrLinkElement(target)) return;
    // What names the event, and no more: addresses are written to the log.
    const { uid, calendar, recurrenceId, isHoliday } = row;
    sendInterestingEventClickStat(calendar, isHoliday, 'agenda');
    void navigate(
      routes.edit.getLocation({ ...getSearchParams(), uid, calendar, recurrenceId, ...(from && { from }) }),
    );
  }

  return {
    onEventClick: useLatestCallback((row: AgendaRow, event: MouseEvent) => {
      if (SHOW_HOLIDAYS || !row.isHoliday) openEvent(row, event, viewDate);
    }),
    onFullDayEventClick: useLatestCallback((row: AgendaRow, event: MouseEvent) => openEvent(row, event)),
    onShowCreateEventSuggestions: (date: Date) => {
      const location = routes.createEventSuggestions.getLocation(date, getAppSource());
      if (OPEN_IN_NEW_WEBVIEW_ENABLED) MailCoreBridge.get().openPopup(locationService.origin + location);
      else void navigate(location);
    },
  };
}
