import { addDays, startOfDay } from 'date-fns';
import { debounce, uniq } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { getApolloClient } from '@/client/graphql';
import { FreebusyQuery } from '@/client/graphql/documents';
import { useLatestCallback } from '@/foundation/state/react';
import { isSameEmail, normalizeEmail } from '@/foundation/text';
import { toUserZoneIfEnabled } from '@/ui/view-state';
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
  const forUsers = uniq(emails.map(normalizeEmail));
  if (forUsers.length > MAX_USERS) return [];
  try {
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

function merge(entries: readonly FreeBusyEntry[], newer: readonly FreeBusyEntry[]): FreeBusyEntry[] {
  return [...entries.filter(({ email }) => !newer.some((entry) => entry.email === email)), ...newer];
}

/** When people are busy. A full load replaces all that is known; a single one adds to it. */
export function useFreeBusyQuery() {
  const [data, setData] = useState<readonly FreeBusyEntry[]>([]);
  const [runningCount, setRunningCount] = useState(0);
  const [isFullLoadDue, setIsFullLoadDue] = useState(false);
  /** What has been answered since the last full load began. Answers to earlier requests are for another time. */
  const round = useRef<{ entries: FreeBusyEntry[] }>({ entries: [] });
  const waitingEmails = useRef<string[]>([]);

  const run = useLatestCallback(async (load: FullLoad, isFull: boolean) => {
    if (load.emails.length === 0) return;
    if (isFull) round.current = { entries: [] };
    const ownRound = round.current;
    setRunningCount((count) => count + 1);
    const entries = await fetchFreeBusy(load);
    setRunningCount((count) => count - 1);
    if (ownRound !== round.current) return;
    const known = merge(ownRound.entries, entries);
    ownRound.entries = known;
    setData((previous) => (isFull ? known : merge(previous, entries)));
  });

  const [{ cancel, ...controls }] = useState(() => {
    const loadAllSoon = debounce(loadAll, DEBOUNCE_MS);
    const loadWaitingSoon = debounce(
      (range: FreeBusyWindow) => void run({ ...range, emails: waitingEmails.current.splice(0) }, false),
      DEBOUNCE_MS,
    );
    function loadAll(load: FullLoad): void {
      loadAllSoon.cancel();
      setIsFullLoadDue(false);
      void run(load, true);
    }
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
      removeOne: (email: string) =>
        setData((entries) => entries.filter((entry) => !isSameEmail(entry.email, email))),
      clearAll(): void {
        round.current = { entries: [] };
        setData([]);
      },
      cancel(): void {
        loadAllSoon.cancel();
        loadWaitingSoon.cancel();
      },
    };
  });
  useEffect(() => cancel, [cancel]);

  return { ...controls, data, loading: isFullLoadDue || runningCount > 0 };
}
