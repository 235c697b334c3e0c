import { useEffect, useLayoutEffect, useState } from 'react';
import { toDisplayDates, useActiveCalendar, useCurrentUser } from '@/client/models';
import { useEventQuery } from '@/components/event-services';
import { eventToFormState } from '@/components/form-model';
import { useEventFormState } from '@/components/form-services';
import { ATTENDEES_MAX_FETCH } from '@/config';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { useLatestCallback, useSingleRun } from '@/foundation/state/react';
import { notifyStack } from '@/ui/toasts';
import { findKeptEvent } from '../edit/saving/changed-events';
import { copyEventToFormState } from './copy-event-to-form-state';
import { messages } from './messages';

interface EventCopyLoaderProps {
  eventToCopyUID: string;
  eventToCopyCalendarUID?: string | undefined;
  eventToCopyRecurrenceUID?: string | undefined;
}

/** An address holds only a part of an event; this brings the rest of it into the form, once. */
export function EventCopyLoader({
  eventToCopyUID,
  eventToCopyCalendarUID,
  eventToCopyRecurrenceUID,
}: EventCopyLoaderProps) {
  const { openEvent, setSubmitBlock } = useEventFormState();
  const { user, loading: isUserLoading } = useCurrentUser();
  const activeCalendar = useActiveCalendar();
  const [isCopied, setIsCopied] = useState(false);
  const [isRetrying, run] = useSingleRun();
  const { event, loading, refetch } = useEventQuery({
    eventUID: eventToCopyUID,
    calendarUID: eventToCopyCalendarUID ?? activeCalendar?.uid ?? '',
    recurrentID: eventToCopyRecurrenceUID ?? null,
    firstAttendees: ATTENDEES_MAX_FETCH,
    fetchPolicy: 'cache-and-network',
    // The device's own copy names the first guests of a large meeting only.
    isFromServer: true,
    skip: isCopied,
  });

  // Saved sooner, the copy would lack the files, and whatever else no address can hold. The user says by which clock it
  // is the next hour, and who of the guests organizes the copy.
  const isAwaited = (loading || isUserLoading || isRetrying) && !isCopied;
  useLayoutEffect(() => {
    setSubmitBlock('copy', isAwaited);
    return () => setSubmitBlock('copy', false);
  }, [isAwaited, setSubmitBlock]);

  useEffect(() => {
    if (isCopied || isAwaited || !event) return;
    setIsCopied(true);
    const saved = eventToFormState(toDisplayDates(event));
    // As the person knows it: a save of it may be on its way, or have failed.
    const original = findKeptEvent(saved)?.getSaved() ?? saved;
    openEvent.receive((state) => copyEventToFormState(state, original, user));
    if (original.hasMoreAttendees)
      notifyStack.showError({ error: formatMessage(messages.copyIncomplete), withButton: false });
  }, [isCopied, isAwaited, event, user, openEvent]);

  const retry = useLatestCallback(() => run(() => refetch().catch(noop)));
  const isIncomplete = !isAwaited && !isCopied && !event;
  useEffect(() => {
    if (!isIncomplete) return;
    const toast = notifyStack.showError({
      error: formatMessage(messages.copyIncomplete),
      withButton: true,
      onRetryClick: () => void retry(),
      autohide: false,
    });
    return () => notifyStack.removeNotify(toast);
  }, [isIncomplete, retry]);

  return null;
}
