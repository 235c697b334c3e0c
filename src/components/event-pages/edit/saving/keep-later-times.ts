import type { SentChange } from '@/client/graphql';
import type { EventURI } from '@/client/graphql/documents';
import { type EventClient, fetchSeries } from '@/client/models';
import type { OpenEvent } from '@/components/form-model';
import {
  findReplannedTimes,
  isForLaterTimes,
  isNothingLeft,
  keepTimes,
  skipRefusal,
  WORDS,
} from '@/offline/moved-events';
import { isOwnWork } from './own-saves';

interface NamedTime {
  uri?: EventURI;
  /** Where the change splits the series. */
  oldUri?: EventURI | null;
}

/**
 * For a change of the later part of a series: what others have given to single times since the person's tap stays. Gives nothing
 * when nothing is left of the change.
 */
export async function keepLaterTimes(
  client: EventClient,
  openEvent: OpenEvent,
  change: SentChange,
): Promise<SentChange | undefined> {
  const { variables } = change;
  const { uri, oldUri }: NamedTime = variables;
  const named = oldUri ?? uri;
  if (!named || !isForLaterTimes(variables)) return change;
  const series = await fetchSeries(client, named).catch(skipRefusal);
  if (!series) return change;
  // Nobody has kept what stood there at the tap, but what is newer says so itself.
  const former = [{ ...series, updatedAt: '' }];
  const replanned = { ...named, former, since: openEvent.keptAt, words: WORDS };
  const times = (await findReplannedTimes(client, replanned)).filter((time) => !isOwnWork(time));
  const kept = keepTimes(change, named, {
    series,
    times,
    former,
    onGivenWay() {
      openEvent.notice = 'given way';
    },
    onJoined() {
      openEvent.notice ??= 'joined';
    },
  });
  return isNothingLeft(kept) ? undefined : kept;
}
