import { MailCoreBridge } from '@/storage/bridge';

/** The native app covers the page with an error screen, from which a person can try again. */
export function showLoadError(): void {
  MailCoreBridge.get().sendErrorOccurred('Internet problem', 'Failed to load calendar');
}
