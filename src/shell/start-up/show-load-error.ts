import { holdsText } from '@/client/graphql';
import { MailCoreBridge } from '@/storage/bridge';

/**
 * The native app covers the page with an error screen, from which a person can try again. That loads the page anew: what
 * somebody has written is worth more than the user's record, for which the form asks again by itself.
 */
export function showLoadError(): void {
  if (holdsText()) return;
  MailCoreBridge.get().sendErrorOccurred('Internet problem', 'Failed to load calendar');
}
