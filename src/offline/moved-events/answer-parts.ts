import { partition } from 'es-toolkit';
import type { EventURI } from '@/client/graphql/documents';
import {
  AskedAnewError,
  type CalendarEvent,
  type EventClient,
  fetchSeries,
  type SentAnswer,
} from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import { buildSchedule, getLastStart, type Series, toEndless } from '@/offline/backend/recurrence';
import { findInParts } from './find-moved-event';
import { type KnownBefore, listParts, skipRefusal } from './list-parts';

interface Reach<Answer> {
  /** Of the server alone. */
  client: EventClient;
  known: KnownBefore;
  /** The series as it was when it was answered. */
  former: Series & Pick<CalendarEvent, 'title' | 'status'>;
  /** Gives what is sent for the time at which the answer was given. */
  join: () => Promise<Answer>;
}

const getLength = ({ from, to }: Series) => Date.parse(to) - Date.parse(from);

/**
 * For an answer to a series: others may have made series of their own of some of its times meanwhile. It is to the hours that
 * the person has seen, and holds for each part that has these. Fails where others were moved; what is then left of the answer
 * has no hours, and goes to the rest.
 */
export async function answerParts<Answer extends SentAnswer>(
  answer: Answer,
  uri: EventURI,
  { client, known, former, join }: Reach<Answer>,
): Promise<Answer[]> {
  const { input, hours } = answer;
  // Under another name it may be a new series in the place of an ended one. Only a part has the answers that were there.
  const isPart = ({ uid, title, status }: CalendarEvent) =>
    uid === uri.uid || title === former.title || status === former.status || status === input?.status;
  const parts = (await listParts(client, uri, known)).filter(({ series }) => isPart(series));
  if (parts.length < 2) return [await join()];

  const schedule = buildSchedule(toEndless(former), getAccountTimezone());
  const hasSeenHours = (series: CalendarEvent) => {
    const start = Date.parse(series.from);
    return getLength(series) === getLength(former) && schedule.between(start, start).length > 0;
  };
  const [held, moved] = partition(
    parts.map(({ series }) => series),
    hasSeenHours,
  );
  const answers = held.map(({ uid }) => ({
    ...answer,
    input: { ...input, uid, recurrenceID: null },
    hours: null,
  }));
  if (!hours) return answers;
  if (moved.some(({ status }) => status !== input?.status)) throw new AskedAnewError(held.length > 0);
  // The time itself was called off.
  if (uri.recurrenceID && !findInParts(parts, uri.recurrenceID)) return answers;
  const named = await join();
  return [named, ...answers.filter((other) => other.input.uid !== named.input?.uid)];
}

/** When the screens show times, by the uids of their series. */
export type ShownTimes = ReadonlyMap<string, readonly number[]>;

/**
 * For an answer to a series that the server has just got: gives it for those that others had made of times which the screens
 * still showed in it.
 */
export async function listNewParts<Answer extends SentAnswer>(
  client: EventClient,
  answer: Answer,
  { uid, calendar }: EventURI,
  shown: ShownTimes,
): Promise<Answer[]> {
  const uri = { uid, calendar };
  const series = await fetchSeries(client, uri).catch(skipRefusal);
  const end = series && getLastStart(series, getAccountTimezone());
  if (!series || end === null || !shown.get(uid)?.some((time) => time > end)) return [];
  const former = toEndless(series);
  const known = { readSeries: async () => former };
  const answers = await answerParts(answer, uri, { client, known, former, join: async () => answer });
  return answers.filter(({ input }) => input?.uid === uid || !shown.has(input?.uid ?? ''));
}
