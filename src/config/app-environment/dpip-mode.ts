import { tryOr } from '@/foundation/functions';
import { isInIframe } from '@/foundation/page';

function hasDpipOption(query: string): boolean {
  return new URLSearchParams(query).get('_options') === 'dpip';
}

/** A touch page framed by a host that keeps the browser's history for itself. */
export function isDpipMode(isTouch: boolean): boolean {
  if (!isTouch || !isInIframe()) return false;
  return tryOr(() => {
    const { search, hash } = window.location;
    const queryStart = hash.indexOf('?');
    return hasDpipOption(search) || (queryStart >= 0 && hasDpipOption(hash.slice(queryStart)));
  }, false);
}
