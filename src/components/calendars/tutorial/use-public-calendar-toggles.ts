/*
 * Keeps ticks as pending changes against the calendars already subscribed to, and derives the
 * ticked uids and the lists to save from them.
 */
import { useState } from 'react';
import { getTickedUids, hasPendingTicks, NO_TICKS, setTick } from '../catalog/pending-ticks';

export function usePublicCalendarToggles(subscribed: readonly string[]) {
  const [pending, setPending] = useState(NO_TICKS);
  // The updater form builds on the latest ticks, so two taps before a render both count.
  const createToggle = (isTicked: boolean) => (uid: string) =>
    setPending((ticks) => setTick(ticks, subscribed, uid, isTicked));

  return {
    needSubscriptionCalendars: pending.toSubscriptionCalendars,
    needUnsubscriptionCalendars: pending.toUnsubscriptionCalendars,
    tickedUids: getTickedUids(pending, subscribed),
    hasChanges: hasPendingTicks(pending),
    selectPublicCalendar: createToggle(true),
    unselectPublicCalendar: createToggle(false),
  };
}
