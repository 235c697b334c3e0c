import type { MouseEvent } from 'react';
import { useNavigate } from 'react-router';
import type { AgendaRow } from '@/client/agenda-rows';
import type { CalendarDate } from '@/foundation/dates';
import { useLatestCallback } from '@/foundation/state/react';
import { getSearchParams, routes } from '@/navigation';

function isButtonOrLinkElement(element: EventTarget | null): boolean {
  return element instanceof HTMLButtonElement || element instanceof HTMLAnchorElement;
}

/** Opens the event of a tapped row, unless `beforeOpen` says no. Taps on the row's own buttons are theirs. */
export function useOpenRow(beforeOpen: (row: AgendaRow) => boolean) {
  const navigate = useNavigate();
  return useLatestCallback((row: AgendaRow, { target }: MouseEvent, from?: CalendarDate) => {
    if (isButtonOrLinkElement(target) || !beforeOpen(row)) return;
    // What names the event, and no more: addresses are written to the log.
    const { uid, calendar, recurrenceId } = row;
    // A reload would do what the calendar was opened for, in place of showing this event.
    const params = { ...getSearchParams(), action: undefined };
    void navigate(routes.edit.getLocation({ ...params, uid, calendar, recurrenceId, ...(from && { from }) }));
  });
}
