import { coreKeeperAPI } from '@/foundation/page';

function readClock(): number {
  return globalThis.performance?.now() ?? Date.now();
}

/** Reads an answer and tells the performance keeper of it. One that cannot be parsed gives nothing. */
export async function keeperFetchResponse(
  pending: Promise<Response>,
  kind: 'json' | 'text',
): Promise<unknown> {
  const startedAt = readClock();
  const response = await pending;
  const text = await response.text();
  let value: unknown;
  let error: unknown;
  try {
    if (response.ok) value = kind === 'text' ? text : JSON.parse(text);
  } catch (parseError) {
    error = parseError;
  }
  coreKeeperAPI(response, { duration: readClock() - startedAt, responseLength: text.length, error });
  if (!response.ok) throw new Error(String(response.status));
  return value;
}
