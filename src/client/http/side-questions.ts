import axios, { type AxiosInstance, type InternalAxiosRequestConfig } from 'axios';
import { OAUTH_URL } from '@/config/constants';
import { isUnderAddress } from '@/foundation/links';
import { isAddressBookSearch } from './is-address-book-search';

const MOST_AT_ONCE = 3;
let running = 0;
const waiting: (() => void)[] = [];

async function sendWhenFewRun<Answer>(send: () => Promise<Answer>): Promise<Answer> {
  if (running < MOST_AT_ONCE) running += 1;
  else await new Promise<void>((resolve) => waiting.push(resolve));
  try {
    return await send();
  } finally {
    const next = waiting.shift();
    if (next) next();
    else running -= 1;
  }
}

function isSideQuestion({ method, url = '' }: InternalAxiosRequestConfig): boolean {
  return isUnderAddress(url, OAUTH_URL) && (method === 'get' || isAddressBookSearch(url));
}

/**
 * Browsers open six connections to a host, and other services share the calendar's. While the address book is silent,
 * every name that is typed would take one more, until no event could be saved.
 */
export function limitSideQuestions(client: AxiosInstance): void {
  const { adapter } = client.defaults;
  client.defaults.adapter = async (config) => {
    const send = axios.getAdapter(adapter, config);
    return isSideQuestion(config) ? sendWhenFewRun(() => send(config)) : send(config);
  };
}
