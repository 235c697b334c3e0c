import type { Account } from './account';
import type { Inbox } from './inbox';
import type { Provider } from './provider';

/** What every way of signing in works with. */
export interface SdkContext {
  provider: Provider;
  account: Account;
  inbox: Inbox;
}
