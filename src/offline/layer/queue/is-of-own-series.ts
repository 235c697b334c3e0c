import { RecurrenceRange } from '@/config';
import type { EventRecord } from '@/offline/backend';
import { getEventUri, getRange } from './change-subject';
import type { HttpQueueItem, HttpQueueParams } from './http-queue';

/**
 * Whether a change is about later times of a series that an older one, which still waits, has made of a single event. Nobody else
 * knows these: what others write to the event meanwhile says nothing of them.
 */
export async function isOfOwnSeries(
  { variables, former }: HttpQueueParams,
  listWaiting: () => Promise<HttpQueueItem[]>,
): Promise<boolean> {
  const { uid, recurrenceID } = getEventUri(variables);
  if (!recurrenceID || getRange(variables) !== RecurrenceRange.FOLLOWING) return false;
  const find = (records: readonly EventRecord[] = [], kind: EventRecord['recurrenceKind']) =>
    records.find((record) => record.uid === uid && record.recurrenceKind === kind);
  const series = find(former, 'master');
  if (!series || Date.parse(recurrenceID) <= Date.parse(series.from)) return false;
  return (await listWaiting()).some(({ params }) => find(params.former, 'no'));
}
