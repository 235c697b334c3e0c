import { sleep } from '@/foundation/async';
import { noop } from '@/foundation/functions';
import { hasKey, isArray } from '@/foundation/guards';
import { type BatchMember, closeBatch, openNewBatch } from './batch-state';
import { requestSettings } from './request-context';
import { Request } from './request-object';
import type { RequestRecord } from './request-record';

/** Error of a request that the server's answer left out. */
const MISSING_ANSWER = 'batch-answer-missing';

let sending: Promise<void> = Promise.resolve();

function endMember(
  member: BatchMember,
  { xhr }: RequestRecord,
  answers: readonly unknown[],
  place: number,
): void {
  const answer = answers[place];
  if (place >= answers.length) member.endInBatch(xhr, MISSING_ANSWER);
  else if (hasKey(answer, 'error') && hasKey(answer, 'data'))
    member.endInBatch(xhr, answer.error, answer.data);
  else member.endInBatch(xhr, null, answer);
}

async function sendBatch(url: string): Promise<void> {
  // Whatever is asked for until the next turn travels along.
  await sleep(0);
  const members = closeBatch();
  if (members.length === 0) return;
  const list = members.map(({ url, type, data, options: { headers } }) => ({ url, type, data, headers }));
  const request = new Request(url, { batch: JSON.stringify(list) }, { batch: false, dataType: 'json' });
  try {
    const answer = await request.start();
    const { body } = answer;
    if (!isArray(body)) throw answer;
    members.forEach((member, place) => {
      endMember(member, answer, body, place);
    });
  } catch (failure) {
    for (const member of members) member.endInBatch(request.xhr, failure);
    throw failure;
  }
}

/**
 * Sends the requests that the callback makes as one. Gives what the callback gave, once they are answered; a batch
 * inside another one joins it.
 */
export async function batch<T>(callback: () => T, url = requestSettings.batchUrl): Promise<Awaited<T>> {
  if (openNewBatch()) {
    sending = sendBatch(url);
    // A callback that throws leaves nobody to wait for the answers.
    sending.catch(noop);
  }
  const joined = sending;
  const result = callback();
  await joined;
  return await result;
}
