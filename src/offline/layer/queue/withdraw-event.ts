import { DeleteEvent } from '@/client/graphql/documents';
import type { EventRecord } from '@/offline/backend';
import { getEventUri } from './change-subject';
import { type HttpQueueItem, type HttpQueueParams, toQueueParams } from './http-queue';

export const isNewEvent = ({ actionName }: Pick<HttpQueueItem, 'actionName'>) => actionName === 'CreateEvent';

/** The deletion of a new event that the server may have made without an answer. Mostly there is none, and it says so. */
export function toWithdrawal({ params }: HttpQueueItem, copies: readonly EventRecord[]): HttpQueueParams {
  const { uid, calendar } = getEventUri(params.variables);
  // Where none was chosen, the server takes the same one as the device.
  const place = calendar || copies.find((copy) => copy.uid === uid)?.calendar.uid;
  const deletion = toQueueParams({ query: DeleteEvent, variables: { event: { uid, calendar: place } } });
  return { ...deletion, isWithdrawal: true };
}
