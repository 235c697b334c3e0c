import { log } from './native-handlers';

/** What the native side sent, or nothing when that is no JSON; the log then says why, after `failure`. */
export function parseOrLog<T>(text: string, failure: string): T | undefined {
  try {
    return JSON.parse(text) ?? undefined;
  } catch (error) {
    log(`${failure}${error}`);
    return undefined;
  }
}
