import { noop } from '@/foundation/functions';

/** What the messenger that hosts the page does for a user whose sign-on has run out. */
export interface MessengerSignOn {
  /** Leaves the page for a fresh sign-on. */
  redirectWithFreshSsoToken: () => Promise<unknown>;
  /** Ends the attempts that still run: requests go through again. */
  reportRequestSuccess: () => void;
}

let signOn: MessengerSignOn = {
  redirectWithFreshSsoToken: async () => undefined,
  reportRequestSuccess: noop,
};

/** Start-up hands in the messenger's bridge, where there is one. */
export function setupMessengerSignOn(messenger: MessengerSignOn): void {
  signOn = messenger;
}

export function getMessengerSignOn(): MessengerSignOn {
  return signOn;
}
