import { pageConsole } from '@/foundation/page';

/** For what must not keep the page from starting: the console hears of a failure, and the script goes on. */
export function attempt(failure: string, work: () => void): void {
  try {
    work();
  } catch (error) {
    pageConsole.error(failure, error);
  }
}
