import { partition } from 'es-toolkit';
import { AskedAnewError, type CalendarEvent, type EventClient, type SentAnswer } from '@/client/models';
import { getAccountTimezone } from '@/config/user-time';
import type { EventRecord } from '@/offline/backend';
import { buildSchedule, type Series, toEndless } from '@/offline/backend/recurrence';
import { findInParts, type KnownBefore, listParts } from '@/offline/moved-events';
import { getEventUri } from './change-subject';
import type { SentChange } from './give-way';

interface Reach {
  /** Of the server alone. */
  client: EventClient;
  known: KnownBefore;
  /** The series as it was when it was answered. */
  former: EventRecord;
  /** Gives what is sent for the time at which the answer was given. */
  join: () => Promise<SentChange>;
}

const getLength = ({ from, to }: Series) => Date.parse(to) - Date.parse(from);

/**
 * For an answer to a series: others may have made series of their own of some of its times meanwhile. It is to the hours that
 * the person has seen, and holds for each part that has these. Fails where others were moved; what is then left of the answer
 * has no hours, and goes to the rest.
 */
export async function answerParts(
  change: SentChange,
  { client, known, former, join }: Reach,
): Promise<SentChange[]> {
  const { mutation, variables } = change;
  const { input, hours }: SentAnswer = variables;
  const uri = getEventUri(variables);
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
    mutation,
    variables: { ...variables, input: { ...input, uid, recurrenceID: null }, hours: null },
  }));
  if (!hours) return answers;
  if (moved.some(({ status }) => status !== input?.status)) throw new AskedAnewError(held.length > 0);
  // The time itself was called off.
  if (uri.recurrenceID && !findInParts(parts, uri.recurrenceID)) return answers;
  const named = await join();
  const { uid } = getEventUri(named.variables);
  return [named, ...answers.filter((answer) => answer.variables.input.uid !== uid)];
}
