/*
 * Copies an event from the query cache into the open form when the cached result changes. The
 * query reads nothing but the cache, an effect passes its event to `follow`, and `follow` compares
 * before it writes, so that the form, its event and the agenda's selection move together.
 */
import isEqual from 'fast-deep-equal';
import { useEffect } from 'react';
import { type CalendarEvent, normalizeEvent, toDisplayDates } from '@/client/models';
import { useEventQuery } from '@/components/event-services';
import { eventToFormState } from '@/components/form-model';
import { useGridFormContext } from '@/components/form-services';
import { ViewName } from '@/config';
import { useLatestCallback } from '@/foundation/state/react';
import { selectAgendaSelectedEvent, setAgendaSelectedEvent } from '@/ui/state';
import { useViewContext } from '@/ui/view-state';
import type { PageEvent } from './page-event';

/**
 * For a form beside the agenda or over the grid: an untouched one follows changes made there. On a phone the form is a
 * page of its own, and nothing is read.
 */
export function useSyncFormWithCachedEvent({ uid, calendar, recurrenceID }: PageEvent): void {
  const form = useGridFormContext();
  const { viewMode }: { viewMode: string } = useViewContext();
  const isAgenda = viewMode === ViewName.AGENDA;
  // Outside the agenda, a form without an event has nothing to be compared with, so the query is
  // skipped.
  const { event: cached } = useEventQuery({
    eventUID: uid,
    calendarUID: calendar.uid,
    recurrentID: recurrenceID,
    fetchPolicy: 'cache-only',
    skip: !isAgenda && !form.event,
  });

  const follow = useLatestCallback((event: CalendarEvent) => {
    const displayed = toDisplayDates(event);
    const normalized = normalizeEvent(displayed);
    // The agenda's selection is held with display dates and the form's event in its normalized
    // shape. Each is compared with its own kind, or an unchanged event could look different.
    const isSame = isAgenda
      ? isEqual(selectAgendaSelectedEvent(), displayed)
      : isEqual(form.event, normalized);
    // A new object with equal content ends here and leaves the form as it is.
    if (isSame) return;

    form.openEvent.receive(eventToFormState(displayed));
    form.setEvent(normalized);
    if (isAgenda) void setAgendaSelectedEvent(displayed);
    if (form.virtualGridEvent) form.setVirtualGridEvent(normalized);
  });

  useEffect(() => {
    if (cached) follow(cached);
  }, [cached, follow]);
}
