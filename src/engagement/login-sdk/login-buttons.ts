/*
 * Puts a provider's frame into each marked element of the page and talks to it through a port.
 * Once a frame reports that it has loaded, it gets the login window's settings and its port joins
 * the loaded ones, which refresh and the click handlers address. Clicks in the frame come back as
 * messages and start a login or a logout. A timer drops the ports of frames that have left the
 * page.
 */
import { type ButtonCallbacks, readButtonSettings } from './button-settings';
import { BUTTON_CLASSNAME, MODE_DEFAULT, MODE_EMBEDDED, UI_FULL_FIT } from './constants';
import type { Detail } from './inbox';
import type { LoginCallback, LoginFlow } from './login-flow';
import { Port } from './port';
import { getPopupFeatures, POPUP_HEIGHT, POPUP_NAME, POPUP_WIDTH } from './portals/login-popup';
import { createProviderFrame } from './provider-frame';
import type { SdkContext } from './sdk-context';

const SWEEP_INTERVAL_MS = 30_000;

const FRAME_STYLE = {
  width: '100%',
  height: '100%',
  display: 'inline-block',
  verticalAlign: 'middle',
  borderRadius: '2px',
  transition: 'all .1s ease-out',
};

/** The buttons that the provider draws, each in a frame inside an element of the page. */
export class LoginButtons {
  /**
   * Holds ports only from their "load" message on. The frame is kept beside the port so that the
   * sweep can tell whether it is still in the page.
   */
  private readonly loaded = new Map<Port, HTMLIFrameElement>();

  constructor(
    private readonly context: SdkContext,
    private readonly flow: LoginFlow,
    private readonly logout: (callback?: LoginCallback) => void,
  ) {
    setInterval(() => this.dropRemoved(), SWEEP_INTERVAL_MS);
  }

  /**
   * May be called again after the page has added elements. The marker property set on an element
   * keeps it from getting a second frame.
   */
  setUpNew(): void {
    const { pageMarker } = this.context.provider;
    // The last element in the document is set up first. A NodeList has no reverse, hence the copy
    // into an array.
    for (const element of [...document.querySelectorAll<HTMLElement>(`.${BUTTON_CLASSNAME}`)].reverse()) {
      if (pageMarker in element) continue;
      Object.assign(element, { [pageMarker]: true });
      this.setUp(element);
    }
  }

  /** Tells every button who is signed in. */
  refresh(): void {
    const { status, user } = this.context.account;
    // Frames that have not loaded yet are not in the map and get nothing here.
    for (const port of this.loaded.keys()) {
      port.send('auth', status);
      if (user) port.send('auth:user', user);
    }
  }

  private setUp(element: HTMLElement): void {
    const { provider, account } = this.context;
    const { params, callbacks } = readButtonSettings(element, provider.log);
    const frame = createProviderFrame();
    const port = new Port(this.context, frame);
    const configure = () => this.sendConfiguration(port);
    const onLoad = (detail: Detail) => {
      provider.log.info('port[button] loaded');
      configure();
      this.loaded.set(port, frame);
      // A substring test, so "login_as full-fit" counts too. Without this value the frame keeps
      // the full size of its element and ignores "resize".
      if (params.ui.includes(UI_FULL_FIT)) {
        port.on('resize', ({ width, height }) =>
          Object.assign(frame.style, { width: `${width}px`, height: `${height}px` }),
        );
      }
      this.followClicks(port, callbacks);
      provider.count(`button_onload_${detail.status}`);
      provider.log.guard(callbacks.onload, detail);
    };
    // The handlers are attached before the frame gets its address and enters the page, so its
    // first message finds them.
    port.on('load', onLoad, true);
    frame.addEventListener('error', () => {
      provider.log.warn('[transport] Internal error');
      provider.count('transport_error');
      provider.log.guard(callbacks.onerror, account.getStateWithoutUser());
    });
    // The window may have moved since, and the login window opens over it.
    for (const type of ['focusin', 'mouseover', 'touchstart']) {
      element.addEventListener(type, configure, { passive: true });
    }

    Object.assign(frame.style, FRAME_STYLE);
    frame.src = provider.getUrl('jsapi/button', { cid: port.id, ...params });
    element.style.position = 'relative';
    element.append(frame);
    provider.log.info('port[button] created');
  }

  /**
   * The address and the window features are worked out anew on each call, which is why setUp
   * repeats it when the user reaches for the button.
   */
  private sendConfiguration(port: Port): void {
    port.send('login:cfg', {
      url: port.getLoginUrl({ mode: MODE_DEFAULT }),
      name: POPUP_NAME,
      embedded: this.context.provider.options.mode === MODE_EMBEDDED,
      width: POPUP_WIDTH,
      height: POPUP_HEIGHT,
      params: getPopupFeatures(),
    });
  }

  private followClicks(port: Port, callbacks: ButtonCallbacks): void {
    const { provider, account } = this.context;
    port
      .on('beforeclick', (detail) => {
        // Tells the other loaded buttons to close their login, so that two are not open side by
        // side.
        for (const other of this.loaded.keys()) if (other !== port) other.send('login:close');
        provider.log.guard(callbacks.onbeforeclick, detail);
      })
      .on('open:embedded', () => this.flow.start(undefined, { mode: MODE_EMBEDDED }))
      .on('click', (detail) => {
        // The profile decides, not the status: while no user is loaded, a click means login even
        // if the status says connected.
        if (account.user) {
          provider.count('button_logout_click');
          this.logout(callbacks.onlogout);
        } else {
          provider.count('button_login_click');
          // Set before the start, so that the flow already has the port of the clicked button when
          // it begins.
          this.flow.proxyPort = port;
          this.flow.start(callbacks.onlogin);
        }
        provider.log.guard(callbacks.onclick, detail);
      });
  }

  private dropRemoved(): void {
    // A Map allows entries to be deleted while it is being walked. Frames that were removed before
    // they loaded were never in it.
    for (const [port, frame] of this.loaded) {
      if (document.body.contains(frame)) continue;
      this.loaded.delete(port);
      this.context.provider.log.info('[gc] port removed:', port.id);
    }
  }
}
