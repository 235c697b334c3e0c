import type { ViewMessage } from './host-view';

let lastWriter: Promise<unknown> = Promise.resolve();

function waitsForWriters({ name, args: [payload] }: ViewMessage): boolean {
  return name.startsWith('DB::') && Object(payload).mode === 'readwrite';
}

/**
 * A browser has six connections to the server. Were they all taken by requests that wait for their turn to write,
 * the writer at work could not send its commit; so these wait here, as they would there.
 */
export function inWriteOrder<T>(message: ViewMessage, ask: () => Promise<T>): Promise<T> {
  if (!waitsForWriters(message)) return ask();
  const answer = lastWriter.then(ask, ask);
  lastWriter = answer;
  return answer;
}
