import { useNavigate } from 'react-router';
import { isPlainObject } from '@/foundation/guards';
import { locationService, routes } from '@/navigation';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useBridgeSubscription } from '@/storage/bridge/react';

/** Lets the native app open an event. The event page reads its address once, so there the document starts afresh. */
export function useOpenEventViewNavigation({ fromEventPage = false } = {}): void {
  const navigate = useNavigate();

  async function openEvent(payload: unknown): Promise<void> {
    const { uid, calendar, recurrenceId } = isPlainObject(payload) ? payload : {};
    await navigate(routes.edit.getLocation({ uid, calendar, recurrenceId }));
    if (fromEventPage) locationService.reload();
  }

  useBridgeSubscription(BRIDGE_IN_EVENTS.OpenEventView, (payload) => void openEvent(payload));
}
