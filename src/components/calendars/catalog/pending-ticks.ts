/** How the ticks differ from the calendars that the user has. */
export interface PendingTicks {
  /**
   * Ticked now, but not yet among the user's calendars.
   */
  toSubscriptionCalendars: readonly string[];
  /**
   * Among the user's calendars, but no longer ticked.
   */
  toUnsubscriptionCalendars: readonly string[];
}

export const NO_TICKS: PendingTicks = { toSubscriptionCalendars: [], toUnsubscriptionCalendars: [] };

/**
 * Keeps a uid in one list at most, and in neither when the tick agrees with what the user has.
 * With "had" subscribed, unticking it puts it up for removal, and ticking it again empties both
 * lists.
 */
export function setTick(
  pending: PendingTicks,
  subscribed: readonly string[],
  uid: string,
  isTicked: boolean,
): PendingTicks {
  const place = (uids: readonly string[], belongs: boolean) => {
    // The lists are never changed in place, and a uid that is already there is not added twice.
    if (belongs) return uids.includes(uid) ? uids : [...uids, uid];
    return uids.filter((other) => other !== uid);
  };
  const isSubscribed = subscribed.includes(uid);
  return {
    toSubscriptionCalendars: place(pending.toSubscriptionCalendars, isTicked && !isSubscribed),
    toUnsubscriptionCalendars: place(pending.toUnsubscriptionCalendars, !isTicked && isSubscribed),
  };
}

export function hasPendingTicks(pending: PendingTicks): boolean {
  return pending.toSubscriptionCalendars.length > 0 || pending.toUnsubscriptionCalendars.length > 0;
}

export function getTickedUids(pending: PendingTicks, subscribed: readonly string[]): string[] {
  // With ['had'] subscribed and "new" ticked the result is ['had', 'new'].
  const kept = subscribed.filter((uid) => !pending.toUnsubscriptionCalendars.includes(uid));
  return [...kept, ...pending.toSubscriptionCalendars];
}
