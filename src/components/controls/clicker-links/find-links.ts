import { find, registerCustomProtocol, reset } from 'linkifyjs';
import { CLICKER_WHITELIST_HOSTS } from '@/config/constants';
import { tryOr } from '@/foundation/functions';
import { locationService } from '@/navigation';

const MESSENGER_SCHEME = 'zuntal';

let knowsMessengerScheme = false;

/** The text's web addresses in their order, each once. Trusted ones are opened as they are. */
export function findLinks(text: string): { trusted: string[]; untrusted: string[] } {
  if (!knowsMessengerScheme) {
    // The finder takes new schemes only before its first search.
    reset();
    registerCustomProtocol(MESSENGER_SCHEME);
    knowsMessengerScheme = true;
  }
  const links = [...new Set(find(text, 'url').map(({ href }) => href))];
  return { trusted: links.filter(isTrusted), untrusted: links.filter((link) => !isTrusted(link)) };
}

function isTrusted(link: string): boolean {
  const url = tryOr(() => new URL(link), undefined);
  if (!url) return false;
  if (url.protocol === `${MESSENGER_SCHEME}:`) return true;
  const isWeb = url.protocol === 'http:' || url.protocol === 'https:';
  return (
    isWeb && (CLICKER_WHITELIST_HOSTS.includes(url.hostname) || url.hostname === locationService.hostname)
  );
}
