import { Account } from './account';
import { AUTH_CONNECTED, MODE_EMBEDDED, MODE_ONETAP, SCOPE_USER_INFO } from './constants';
import { requestHiddenAuth } from './hidden-auth';
import { Inbox } from './inbox';
import { LoginButtons } from './login-buttons';
import { type LoginCallback, LoginFlow } from './login-flow';
import { readMark, writeMark } from './login-marks';
import { fillOptions, type InitOptions, type LoginOptions } from './login-options';
import type { AuthAnswer, LoginState, Profile } from './login-state';
import { Provider, type ProviderSettings } from './provider';
import type { SdkContext } from './sdk-context';

type AuthCallback = (answer: AuthAnswer) => void;

/** Signs the user of a browser in with the account provider. A page has one. */
export class OAuthLoginSdk {
  private readonly context: SdkContext;
  private readonly flow: LoginFlow;
  private readonly buttons: LoginButtons;
  private isInitialised = false;

  constructor(settings: ProviderSettings) {
    const provider = new Provider(settings);
    const account = new Account(provider);
    this.context = { provider, account, inbox: new Inbox(provider, account) };
    this.flow = new LoginFlow(this.context, () => this.announceLogin());
    this.buttons = new LoginButtons(this.context, this.flow, (callback) => this.logout(callback));
  }

  get OAUTH_HOST(): string {
    return this.context.provider.host;
  }

  /** Before any request. */
  setOAuthHost(host: string): void {
    this.context.provider.host = host;
  }

  /** A later call only sets up the buttons that have appeared since. */
  init(options?: InitOptions): void {
    if (this.isInitialised) this.context.provider.log.info('reinit');
    else this.setUp(options);
    this.buttons.setUpNew();
  }

  /** Asks for a token without showing anything. In the embedded mode a refusal leads on to a login. */
  auth(callback: AuthCallback): void {
    const isEmbedded = this.context.provider.options.mode === MODE_EMBEDDED;
    requestHiddenAuth(this.context, {
      onAnswer: isEmbedded ? (answer) => this.continueEmbedded(answer, callback) : callback,
      onSilence: callback,
    });
  }

  login(callback?: LoginCallback, options?: LoginOptions): void {
    this.flow.start(callback, options);
  }

  /** In this page only: the provider is not told. */
  logout(callback?: LoginCallback): void {
    const { account, provider } = this.context;
    provider.log.info('call logout');
    account.forget();
    this.flow.proxyPort = null;
    this.buttons.refresh();
    for (const listener of [callback, provider.options.onlogin, provider.options.onlogout]) {
      provider.log.guard(listener, account.getStateWithoutUser());
    }
    writeMark('login_state', null);
  }

  getUser(callback: (user: Profile | null) => void): void {
    this.context.account.getUser(callback);
  }

  getState(): LoginState {
    return this.context.account.getState();
  }

  reset(): void {
    writeMark('close_state', null);
    writeMark('login_state', null);
  }

  getRuntimeLog(): unknown[] {
    return this.context.provider.log.read();
  }

  private setUp(given: InitOptions | undefined): void {
    const { provider, inbox } = this.context;
    provider.log.info('init');
    if (!given) throw new Error('[Korvalo.init] `options` not defined');
    this.isInitialised = true;
    provider.options = fillOptions(given);
    if (!given.clientId) throw new Error('[Korvalo.init] `options.clientId` not defined');

    const { lang, mode, ttlCloseState } = provider.options;
    provider.log.info(`[button] lang: ${lang} (nav: ${navigator.language}, [${navigator.languages}])`);
    if (mode === MODE_ONETAP && (!readMark('close_state') || ttlCloseState <= 0)) {
      provider.log.info('onetap autologin');
      this.login(undefined, { mode });
    }
    inbox.listen();
  }

  private continueEmbedded(answer: AuthAnswer, callback: AuthCallback): void {
    const { log, options } = this.context.provider;
    const userinfo = options.scopes.includes(SCOPE_USER_INFO);
    const succeed = (line: string, result: AuthAnswer) => {
      log.info(line);
      log.guard(callback, result);
      log.info('refresh all prorts');
      this.announceLogin();
    };
    if (answer.status !== AUTH_CONNECTED) {
      log.warn('User not authorized:', answer);
      this.login(callback, { userinfo, mode: MODE_EMBEDDED });
    } else if (userinfo) {
      this.getUser(() => succeed('auth successfully with userinfo', this.getState()));
    } else {
      succeed('auth successfully', answer);
    }
  }

  private announceLogin(): void {
    const { log, options } = this.context.provider;
    log.info('globalOnLogin invoked');
    this.buttons.refresh();
    log.guard(options.onlogin, this.getState());
  }
}
