import { CLOUD_URL, NOTES_API_URL, OAUTH_URL, ZUNTAL_API_URL } from '@/config/constants';
import { tryOr } from '@/foundation/functions';

function getTargetOrigin(address: string): string | null {
  return tryOr(() => new URL(address, window.location.href).origin, null);
}

/** Whether the token may go there: only the services that it was made for may see it. */
export function isApiAddress(address: string, ownApiUrl?: string): boolean {
  const origin = getTargetOrigin(address);
  // An empty address is the page's own.
  return [OAUTH_URL, ZUNTAL_API_URL, CLOUD_URL, NOTES_API_URL, ownApiUrl ?? '', '']
    .map(getTargetOrigin)
    .some((known) => known !== null && known === origin);
}
