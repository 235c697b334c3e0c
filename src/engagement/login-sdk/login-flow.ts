import { noop } from '@/foundation/functions';
import { MODE_DEFAULT, MODE_EMBEDDED, MODE_ONETAP } from './constants';
import { writeMark } from './login-marks';
import type { LoginMode, LoginOptions } from './login-options';
import type { LoginState } from './login-state';
import { Port } from './port';
import { openEmbeddedPortal } from './portals/embedded-portal';
import { LoginPopup } from './portals/login-popup';
import type { SdkContext } from './sdk-context';

export type LoginCallback = (state: LoginState) => void;
type Login = LoginOptions & { mode: LoginMode };

/** One login at a time: whoever asks meanwhile gets the outcome of that one. */
export class LoginFlow {
  /** The button that was clicked: its frame opens the login window by itself. */
  proxyPort: Port | null = null;
  private isInProgress = false;
  private isOnetapUnavailable = false;
  private readonly waits: LoginCallback[] = [];
  private readonly popup = new LoginPopup();
  /** Drops what the login in progress waits for, so that it ends once. */
  private stopWaiting: () => void = noop;

  constructor(
    private readonly context: SdkContext,
    private readonly onFinish: () => void,
  ) {}

  start(callback?: LoginCallback, options: LoginOptions = {}): void {
    const { account, provider } = this.context;
    const login = { ...options, mode: options.mode ?? MODE_DEFAULT };
    provider.log.info('call login', login.mode);
    if (account.user) {
      provider.log.guard(callback, account.getState());
      return;
    }
    if (callback) this.waits.push(callback);
    if (this.isInProgress) return;

    this.popup.close();
    this.isInProgress = true;
    provider.log.info('openPortal', login.mode);
    const isEmbedded =
      login.mode === MODE_EMBEDDED || (login.mode === MODE_ONETAP && !this.isOnetapUnavailable);
    if (isEmbedded) this.runEmbedded(login);
    else this.runInWindow(login);
  }

  private runEmbedded(login: Login): void {
    const { account, provider } = this.context;
    const { mode } = login;
    const portal = openEmbeddedPortal(this.context, {
      ...login,
      onHandOver: (email) => {
        this.abandon();
        this.start(undefined, { mode: MODE_DEFAULT, email });
      },
      onUnavailable: (refusedMode) => {
        if (refusedMode === MODE_ONETAP) {
          this.isOnetapUnavailable = true;
          provider.options.mode = MODE_DEFAULT;
        }
        this.abandon();
        provider.log.guard(provider.options.onunavailable, { mode });
      },
    });
    const onCancel = () => {
      provider.log.info('embedded portal[login] canceled');
      writeMark('close_state', true, provider.options.ttlCloseState);
      provider.count(`popup_embedded_${mode}_canceled`);
      this.finish(portal, false);
      provider.log.guard(provider.options.onclose, { mode });
    };
    portal.on('cancel', onCancel);
    const stopAuthWait = account.waitForAuth(() => {
      provider.log.info('embedded portal[login] resolved');
      this.finish(portal, login.userinfo !== false);
    });
    this.stopWaiting = () => {
      portal.off('cancel', onCancel);
      stopAuthWait();
    };
  }

  private runInWindow(login: Login): void {
    const { provider } = this.context;
    const { mode } = login;
    const proxy = this.proxyPort;
    provider.log.info(proxy ? 'using proxy port' : 'create popup portal');
    provider.count(`popup_${mode}_${proxy ? '_create_proxy_port' : '_create_popup'}`);
    provider.log.guard(provider.options.onshow, { mode });
    const portal = new Port(this.context, proxy ? { proxy } : { getWindow: () => this.popup.window });
    if (!proxy) this.popup.open(portal.getLoginUrl(login), () => portal.simulate('login:closed'));

    const reporter = proxy ?? portal;
    const onClosed = () => {
      provider.log.info('portal[login] closed');
      provider.count(`popup_${mode}_closed_proxy`);
      this.finish(portal, login.userinfo !== false);
      provider.log.guard(provider.options.onclose, { mode });
    };
    reporter.on('login:closed', onClosed);
    this.stopWaiting = () => reporter.off('login:closed', onClosed);
  }

  /** Those who wait are answered by the next login that finishes. */
  private abandon(): void {
    this.stopWaiting();
    this.isInProgress = false;
  }

  private finish(portal: Port, shouldReadProfile: boolean): void {
    const { account, provider } = this.context;
    this.stopWaiting();
    provider.log.info('login resolved');
    const conclude = () => {
      this.onFinish();
      portal.close();
      // Before the callbacks: one of them may begin the next login.
      this.isInProgress = false;
      this.proxyPort = null;
      for (const wait of this.waits.splice(0)) provider.log.guard(wait, account.getState());
    };
    if (shouldReadProfile) account.getUser(conclude);
    else conclude();
  }
}
