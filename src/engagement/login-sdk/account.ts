/*
 * Keeps the sign-in status, the token and the profile, and hands them to those who wait. Inbox
 * passes an answer's token to takeToken, which releases the waiting requests. The profile is
 * fetched with that token on the first getUser and then kept until forget clears it.
 */
import { isPlainObject } from '@/foundation/guards';
import { AUTH_CONNECTED, AUTH_NOT_AUTHORIZED, AUTH_UNKNOWN } from './constants';
import { writeMark } from './login-marks';
import type { AuthAnswer, AuthStatus, LoginState, Profile } from './login-state';
import type { Provider } from './provider';

const PROFILE_TIMEOUT_MS = 30_000;

/** Who is signed in, as far as the page knows. */
export class Account {
  /**
   * Written from outside too: Inbox sets it from a "load" message. In this class a loaded profile
   * makes it connected.
   */
  status: AuthStatus = AUTH_UNKNOWN;
  user: Profile | null = null;
  private accessToken: string | null = null;
  private readonly authWaits = new Set<(answer: AuthAnswer) => void>();
  private readonly profileWaits: ((user: Profile | null) => void)[] = [];
  private profileRequest: AbortController | undefined;

  constructor(private readonly provider: Provider) {}

  getState(): LoginState {
    return { status: this.status, user: this.user, access_token: this.accessToken };
  }

  getStateWithoutUser(): LoginState {
    return { status: this.status, user: null, access_token: null };
  }

  /** For the next answer, whichever request it belongs to. Gives the way to stop waiting. */
  waitForAuth(wait: (answer: AuthAnswer) => void): () => void {
    this.authWaits.add(wait);
    return () => this.authWaits.delete(wait);
  }

  takeToken(token: string | null): void {
    const { log, options } = this.provider;
    this.accessToken = token;
    // Copied and cleared before the calls, so a callback that waits again is kept for the next
    // answer and not called twice for this one.
    const waits = [...this.authWaits];
    this.authWaits.clear();
    for (const wait of waits) {
      log.guard(wait, { status: token ? AUTH_CONNECTED : AUTH_NOT_AUTHORIZED, access_token: token });
    }
    if (token && options.ttlLoginState) writeMark('login_state', true, options.ttlLoginState);
  }

  /**
   * The first to wait starts the request, as push then returns 1. Later callers only join the list
   * and share its result.
   */
  getUser(callback: (user: Profile | null) => void): void {
    if (this.user) this.provider.log.guard(callback, this.user);
    else if (this.profileWaits.push(callback) === 1) void this.loadProfile();
  }

  forget(): void {
    // Connected becomes not authorized, and any other status becomes unknown.
    this.status = this.status === AUTH_CONNECTED ? AUTH_NOT_AUTHORIZED : AUTH_UNKNOWN;
    this.accessToken = null;
    this.user = null;
    // A profile that is on its way would sign the user in again.
    this.profileRequest?.abort();
  }

  /** Never rejects. */
  private async loadProfile(): Promise<void> {
    const request = new AbortController();
    this.profileRequest = request;
    // The timer also covers reading the body. An abort lands in the catch below, and those who
    // wait get null unless a user is already known.
    const timer = setTimeout(() => request.abort(), PROFILE_TIMEOUT_MS);
    try {
      const url = this.provider.getUrl('userinfo', { access_token: this.accessToken });
      const response = await fetch(url, { signal: request.signal });
      const profile: unknown = [200, 201].includes(response.status) ? await response.json() : null;
      if (isPlainObject(profile) && !('error' in profile)) {
        this.user = profile;
        this.status = AUTH_CONNECTED;
      }
    } catch (error) {
      this.provider.log.warn(error);
    }
    clearTimeout(timer);
    // The list is emptied before the calls, so after a failure a callback may ask again and start
    // a new request.
    for (const wait of this.profileWaits.splice(0)) this.provider.log.guard(wait, this.user);
  }
}
