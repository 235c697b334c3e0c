import axios, { type AxiosInstance, type InternalAxiosRequestConfig } from 'axios';
import { OAUTH_URL } from '@/config/constants';
import { isUnderAddress } from '@/foundation/links';

const mostAtOnce = 3;
let running = 0;
const waiting: (() => void)[] = [];

async function sendInTurn<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  if (running < mostAtOnce) running += 1;
  else await new Promise<void>((resolve) => waiting.push(resolve));
  try {
    return await send();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running -= 1;
  }
}

/** The address book is asked by a POST. */
function isSideQuestion({ method, url = '' }: InternalAxiosRequestConfig): boolean {
  return isUnderAddress(url, OAUTH_URL) && (method === 'get' || url.includes('/api/v1/ab/'));
}

/**
 * Browsers open six connections to a host, and other services share the calendar's. While the address book is silent,
 * every name that is typed would take one more, until no event could be saved.
 */
export function limitSideQuestions(client: AxiosInstance): void {
  const { adapter } = client.defaults;
  client.defaults.adapter = async (config) => {
    const send = axios.getAdapter(adapter, config);
    return isSideQuestion(config) ? sendInTurn(() => send(config)) : send(config);
  };
}
