/*
 * Loads busy times and serves them from memory. `asked` says who is wanted and for which time,
 * `known` holds the answers by time and person, and `data` is where the two meet. Full and single
 * loads both go through `run`; a failed one raises a flag, upon which all of `asked` is requested
 * again. The debounced variants only delay the same calls.
 */
import { addDays, startOfDay } from 'date-fns';
import { debounce, uniq } from 'es-toolkit';
import { useEffect, useMemo, useRef, useState } from 'react';
import { getApolloClient } from '@/client/graphql';
import { FreebusyQuery } from '@/client/graphql/documents';
import { useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, normalizeEmail } from '@/foundation/text';
import { toUserZoneIfEnabled } from '@/ui/view-state';
import { useAskAgain } from '../loading/use-ask-again';
import { FREEBUSY_WINDOW_DAYS, type FreeBusyEntry } from './free-busy-entry';

const DEBOUNCE_MS = 100;
/** The server refuses more. */
const MAX_USERS = 200;

/** Its dates show the clock of the user's zone, as the form's do. */
export interface FreeBusyWindow {
  from: Date;
  to?: Date;
  /** The uid of the event that is being moved: its own time does not count as busy. */
  excludeId?: string;
  excludeRecurrenceDate?: string;
}

type FullLoad = FreeBusyWindow & { emails: readonly string[] };
type SingleLoad = FreeBusyWindow & { email: string };

/** An entry for everybody asked about; none at all after a failure, so that nobody passes for free. */
async function fetchFreeBusy({
  emails,
  from,
  to,
  excludeId,
  excludeRecurrenceDate,
}: FullLoad): Promise<FreeBusyEntry[]> {
  // Repeats are removed before the limit is checked, so two spellings of one address count once.
  const forUsers = uniq(emails.map(normalizeEmail));
  if (forUsers.length > MAX_USERS) return [];
  try {
    // The window starts at midnight of the event's day: for 16 March 14:00 it runs from 16 March
    // 00:00 to 15 April 00:00. A given `to` is used as it is.
    const start = startOfDay(from);
    const variables = {
      from: toUserZoneIfEnabled(start).toISOString(),
      to: toUserZoneIfEnabled(to ?? addDays(start, FREEBUSY_WINDOW_DAYS)).toISOString(),
      forUsers,
      excludeUID: excludeId || undefined,
      excludeRecurrenceDate,
    };
    const client = await getApolloClient();
    const { data } = await client.query({ query: FreebusyQuery, variables, fetchPolicy: 'no-cache' });
    // Without a network the local backend answers, and names nobody.
    if (!data?.freebusy?.length) return [];
    const answers = new Map(data.freebusy.map(({ user, freebusy }) => [normalizeEmail(user), freebusy]));
    return forUsers.map((email) => ({ email, freebusy: answers.get(email) ?? [] }));
  } catch {
    return [];
  }
}

/**
 * `JSON.stringify` writes dates as text, so equal moments in different `Date` objects give the
 * same key. The exact start is part of it: 10:00 and 11:00 of one day are kept apart.
 */
const getKey = ({ from, to, excludeId, excludeRecurrenceDate }: FreeBusyWindow, email: string) =>
  JSON.stringify([from, to, excludeId, excludeRecurrenceDate, normalizeEmail(email)]);

/** When people are busy. A failure takes nothing away of what is known for that time, and is asked again. */
export function useFreeBusyQuery() {
  const [asked, setAsked] = useState<FullLoad>({ from: new Date(0), emails: [] });
  const [known, setKnown] = useState<ReadonlyMap<string, FreeBusyEntry>>(new Map());
  const [hasFailed, setHasFailed] = useState(false);
  // A count and not a flag, because loads overlap: when one of two ends, the other still keeps
  // `loading` true.
  const [runningCount, setRunningCount] = useState(0);
  // Covers the pause before a debounced full load, when no request is running yet.
  const [isFullLoadDue, setIsFullLoadDue] = useState(false);
  const waitingEmails = useRef<string[]>([]);

  const run = useLatestCallback(async (load: FullLoad, isFull: boolean) => {
    if (load.emails.length === 0) return;
    // Set before the request, so that people whose load fails are still in `asked` for the retry.
    // A full load replaces the list; a single one adds to it and brings its own range for
    // everybody.
    setAsked(({ emails }) => (isFull ? load : { ...load, emails: [...emails, ...load.emails] }));
    setRunningCount((count) => count + 1);
    const entries = await fetchFreeBusy(load);
    setRunningCount((count) => count - 1);
    // Failures arrive as an empty list, not as an exception, so the count above has gone down for
    // them too.
    if (entries.length === 0) return setHasFailed(true);
    // A single success says nothing about the others, so only a full load clears the flag.
    if (isFull) setHasFailed(false);
    setKnown((all) => {
      const newer = new Map(all);
      // Stored under the range of its own load. An answer that comes late, after the time has
      // moved, is kept but does not show up as the new time's.
      for (const entry of entries) newer.set(getKey(load, entry.email), entry);
      return newer;
    });
  });
  useAskAgain(hasFailed, () => void run(asked, true));

  // The initializer runs once, so the timers and the functions stay the same between renders.
  // `cancel` is held back for the unmount effect and not returned.
  const [{ cancel, ...controls }] = useState(() => {
    const loadAllSoon = debounce(loadAll, DEBOUNCE_MS);
    // `splice(0)` empties the list as it reads it. Three people added within the pause go out as
    // one request, with the range given last.
    const loadWaitingSoon = debounce(
      (range: FreeBusyWindow) => void run({ ...range, emails: waitingEmails.current.splice(0) }, false),
      DEBOUNCE_MS,
    );
    function loadAll(load: FullLoad): void {
      // Otherwise a delayed load with older arguments would follow this one and replace `asked`.
      loadAllSoon.cancel();
      setIsFullLoadDue(false);
      void run(load, true);
    }
    const keep = (isKept: (email: string) => boolean) =>
      setAsked((load) => ({ ...load, emails: load.emails.filter(isKept) }));
    return {
      loadAll,
      loadAllDebounced(load: FullLoad): void {
        setIsFullLoadDue(true);
        loadAllSoon(load);
      },
      loadOne: ({ email, ...range }: SingleLoad) => void run({ ...range, emails: [email] }, false),
      /** People added in a burst share one request. */
      loadOneDebounced({ email, ...range }: SingleLoad): void {
        waitingEmails.current.push(email);
        loadWaitingSoon(range);
      },
      // Only `asked` shrinks. The answer stays in `known`, so somebody removed and added again for
      // the same time is shown without waiting.
      removeOne: (email: string) => keep((other) => !isSameEmail(other, email)),
      clearAll: () => keep(() => false),
      cancel(): void {
        loadAllSoon.cancel();
        loadWaitingSoon.cancel();
      },
    };
  });
  useEffect(() => cancel, [cancel]);

  // People without an answer for this range are left out, so the list can be shorter than `asked`.
  const data = useMemo(
    () => uniq(asked.emails.map(normalizeEmail)).flatMap((email) => known.get(getKey(asked, email)) ?? []),
    [asked, known],
  );
  return { ...controls, data, loading: isFullLoadDue || runningCount > 0 };
}
