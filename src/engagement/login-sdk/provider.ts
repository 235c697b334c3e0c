/*
 * Holds the provider's address, the options in force, the log and the id counter that the ways of
 * signing in share. Login addresses are made in two steps: the options and a stored mark go into a
 * JSON state, then the common address builder adds language, client id and return address.
 */
import { readMark } from './login-marks';
import { type FilledOptions, fillOptions, type LoginMode } from './login-options';
import { RuntimeLog } from './runtime-log';

export interface ProviderSettings {
  /** The provider's origin. */
  host: string;
  /** Where statistics go. */
  pixelUrl: string;
}

type Params = Readonly<Record<string, string | number | null | undefined>>;

/** The account provider as this page addresses it. */
export class Provider {
  host: string;
  /**
   * Filled with an empty client id so that the field is defined from the start; addresses read the
   * options at the time of the call.
   */
  options: FilledOptions = fillOptions({ clientId: '' });
  readonly log = new RuntimeLog();
  readonly pageMarker = `__korvalo_oauth_${Date.now()}_${Math.random()}__`;
  readonly redirectUri = `${location.protocol}//${location.host}`;
  private readonly pixelUrl: string;
  private nextId = 1;

  constructor({ host, pixelUrl }: ProviderSettings) {
    this.host = host;
    this.pixelUrl = pixelUrl;
  }

  takeId(): number {
    return this.nextId++;
  }

  count(name: string): void {
    // Setting the source is enough to send the request; the image is never added to the page.
    new Image().src = `${this.pixelUrl}?v=1&p=oauth2&t=jssdk&i=${name}:1`;
  }

  getUrl(endpoint: 'jsapi/button' | 'login' | 'userinfo', params?: Params): string {
    const url = `${this.host}/${endpoint}`;
    // Without params the bare address is returned, with no language or client id either.
    if (!params) return url;
    const { clientId, lang } = this.options;
    // Null and undefined leave a parameter out, while 0 and an empty string stay; a null lang
    // falls back to the one in the options.
    const query = Object.entries({ ...params, lang: params.lang ?? lang }).flatMap(([name, value]) =>
      value === null || value === undefined ? [] : `${encodeURIComponent(name)}=${encodeURIComponent(value)}`,
    );
    return `${url}?${query.join('&')}&client_id=${clientId}&redirect_uri=${this.redirectUri}`;
  }

  /** The address of the login page for a port, and the `state` in it. */
  describeLogin(cid: number, login: { mode: LoginMode; email?: string; isEmbedded?: boolean }) {
    const { scopes, ttlLoginState, skin, txtExp } = this.options;
    const state = JSON.stringify({ cid, loginState: readMark('login_state'), ttlLoginState, skin, txtExp });
    const url = this.getUrl('login', {
      scope: scopes.join(' '),
      response_type: 'token',
      embedded: login.isEmbedded ? 'Y' : null,
      mode: login.mode,
      state,
      login: login.email,
    });
    return { url, state };
  }
}
