/*
 * Listens for filter messages from the embedding page and keeps the uids they name. One message
 * feeds two places: the uids go to this hook's state, the calendars to the shared `embeddedState`
 * through `setAttendeesAvatars`.
 */
import { useEffect, useState } from 'react';
import { hasKey, isArray, isString } from '@/foundation/guards';
import { getPMTransport } from '@/ui/links';
import { EventBusMessage } from '@/ui/state';
import { setAttendeesAvatars } from './embedded-calendars';

/** The uids of the calendars that the embedding page wants shown; empty for all. */
export function useEmbeddedFilter(): readonly string[] {
  const [uids, setUids] = useState<readonly string[]>([]);
  useEffect(
    () =>
      getPMTransport()?.subscribe(({ type, payload }) => {
        if (type !== EventBusMessage.calendarsFilterChange) return;
        const calendars = readCalendars(payload);
        if (calendars) {
          void setAttendeesAvatars(Object.fromEntries(calendars.map((calendar) => [calendar.uid, calendar])));
        }
        // A message without a readable list resets the filter to all calendars, while the stored
        // pictures stay.
        setUids(calendars?.map(({ uid }) => uid) ?? []);
      }),
    [],
  );
  return uids;
}

function readCalendars(payload: unknown): { uid: string }[] | undefined {
  if (!hasKey(payload, 'calendars') || !isArray(payload.calendars)) return undefined;
  // Entries without a string uid are dropped; if none is left, the empty result means all.
  return payload.calendars.filter(
    (calendar): calendar is { uid: string } => hasKey(calendar, 'uid') && isString(calendar.uid),
  );
}
