import { tryOr } from '@/foundation/functions';
import { pageConsole } from '@/foundation/page';

/** Statistics must not fail because a console does. */
export function print(level: 'debug' | 'warn' | 'error', ...texts: unknown[]): void {
  tryOr(() => pageConsole[level](...texts), undefined);
}
