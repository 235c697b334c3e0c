import { noop } from '@/foundation/functions';
import { isDocumentContext, isLegacy } from '@/foundation/page';
import { type BridgeEvent, readBridgeEvent } from './bridge-event';
import {
  ATTACHES_BRIDGE_EVENTS,
  BRIDGE_IN_EVENTS,
  BRIDGE_OUT_EVENTS,
  type BridgeInEvent,
} from './bridge-events';
import { flattenParams } from './flatten-params';
import { nativeBridge } from './native-bridge';
import { NativeRequests, type RequestHandlers } from './native-requests';
import { sendUnawaited } from './transport';

/** What start-up knows of the app and the bridge needs before its first message. */
export interface BridgeEnvironment {
  /** The flag "use-tesmar-bridge": talk over the platform's bridge object. */
  useTesmarBridge: boolean;
  isTouch: boolean;
  appSource: string;
  registerDevtools: (entries: Record<string, unknown>) => void;
}

export interface Subscription {
  unsubscribe: () => void;
}

const usualEnvironment: BridgeEnvironment = {
  useTesmarBridge: false,
  isTouch: true,
  appSource: 'touch',
  registerDevtools: noop,
};

/** By then the pop-up lies over the page. */
const POPUP_OPENS_WITHIN_MS = 1000;

/** Everything the app says to the native mail app and hears from it. */
export class MailCoreBridge {
  private static instance: MailCoreBridge | undefined;

  readonly bridge = nativeBridge;
  private readonly requests = new NativeRequests();
  private isInitialized = false;
  private lastPopup = { page: '', time: 0 };

  /** Start-up calls this before anything asks for the bridge: the way to the native side is chosen once. */
  static setUp(environment: BridgeEnvironment): MailCoreBridge {
    MailCoreBridge.instance ??= new MailCoreBridge(environment);
    return MailCoreBridge.instance;
  }

  static get(): MailCoreBridge {
    return MailCoreBridge.setUp(usualEnvironment);
  }

  private constructor(environment: BridgeEnvironment) {
    this._setupEnv(environment);
  }

  private _setupEnv({ useTesmarBridge, isTouch, appSource, registerDevtools }: BridgeEnvironment): void {
    if (isDocumentContext() && useTesmarBridge) Reflect.deleteProperty(globalThis, 'CalendarJsBridge');
    // Inside the messenger the app source is its own, and the messenger's bridge answers instead.
    if (isTouch && appSource !== 'rozir-touch' && isLegacy()) {
      this.bridge.legacyInitialize([...Object.values(BRIDGE_IN_EVENTS), ...ATTACHES_BRIDGE_EVENTS]);
    }
    this.subscribeAnyEvent((event) => this.requests.take(event));
    registerDevtools({ mailCoreBridge: this.bridge });
  }

  /**
   * The native side may hear from the app from now on; what was said before follows. A start that fails calls this
   * as well, and cannot tell how far it came.
   */
  initializeApp(): void {
    if (this.isInitialized) return;
    this.isInitialized = true;
    this.subscribe(BRIDGE_IN_EVENTS.Ping, () => this.send(BRIDGE_OUT_EVENTS.Pong));
    // Whoever is back from a pop-up means the next tap.
    this.subscribe(BRIDGE_IN_EVENTS.Poll, () => {
      this.lastPopup.page = '';
    });
    this.bridge.allowSending('onAppLoaded');
  }

  send(name: string, ...args: unknown[]): void {
    sendUnawaited(name, ...args);
  }

  subscribeAnyEvent(listener: (event: BridgeEvent, subscription: Subscription) => void): () => void {
    const wrapper = (event: BridgeEvent) => listener(readBridgeEvent(event), { unsubscribe });
    const unsubscribe = () => this.bridge.unsubscribe(wrapper);
    this.bridge.subscribe(wrapper);
    return unsubscribe;
  }

  subscribe(
    type: BridgeInEvent,
    callback: (payload: unknown, subscription: Subscription) => void,
  ): () => void {
    return this.subscribeAnyEvent((event, subscription) => {
      if (event.type === type) callback(event.payload, subscription);
    });
  }

  /** For what the native side asks of the whole page. Requests that came before anybody could answer them come first. */
  handleRequests(handlers: RequestHandlers): () => void {
    return this.requests.handle(handlers);
  }

  /** A message of its own each. */
  readonly showSpinner = this.createMessage(BRIDGE_OUT_EVENTS.ShowSpinner);
  readonly hideSpinner = this.createMessage(BRIDGE_OUT_EVENTS.HideSpinner);
  readonly closePopup = this.createMessage(BRIDGE_OUT_EVENTS.ClosePopup);
  readonly closeWidget = this.createMessage(BRIDGE_OUT_EVENTS.CloseWidget);
  readonly sendAuthError = this.createMessage(BRIDGE_OUT_EVENTS.HandleAuthError);
  readonly sendGraphqlRequestSend = this.createMessage(BRIDGE_OUT_EVENTS.OnGraphqlRequestSend);
  readonly triggerHapticFeedback = this.createMessage<[effect: string]>(BRIDGE_OUT_EVENTS.OnHapticFeedback);
  readonly openDeeplink = this.createMessage<[link: string]>(BRIDGE_OUT_EVENTS.OnOpenDeeplink);
  readonly downloadFile = this.createMessage<[file: { url: string }]>(BRIDGE_OUT_EVENTS.DownloadFile);
  readonly onRouteChange = this.createMessage<unknown[]>(BRIDGE_OUT_EVENTS.OnRouteChange);
  /** The toolbar as JSON text; null leaves the native side's own in place. */
  readonly onLayoutChange = this.createMessage<[layout: string | null]>(BRIDGE_OUT_EVENTS.OnLayoutChange);
  /** False when the page has dealt with a press of "back" itself, true when it may be left. */
  readonly onBackPressed = this.createMessage<[mayLeave: boolean]>(BRIDGE_OUT_EVENTS.OnBackPressed);
  readonly sendDateChanged = this.createMessage<[shownDateMs: number]>(BRIDGE_OUT_EVENTS.OnDateChanged);
  readonly sendLog = this.createMessage<unknown[]>(BRIDGE_OUT_EVENTS.SendLog);
  readonly sendErrorOccurred = this.createMessage<[title: string, text: string]>(
    BRIDGE_OUT_EVENTS.OnErrorOccurred,
  );
  readonly showDialog = this.createMessage<[dialog: string]>(BRIDGE_OUT_EVENTS.OnShowDialog);
  readonly sendInitializationAnalytics = this.createMessage<[isSuccess: boolean, path: string]>(
    BRIDGE_OUT_EVENTS.OnInitializationCompleted,
  );

  /**
   * A link: the page's origin followed by a route, or an outside one. A double tap does not open a page over itself, nor
   * where its second half asks for other parameters, such as the next half hour.
   */
  openPopup(link: string): void {
    const [page = link] = link.split('?');
    const last = this.lastPopup;
    this.lastPopup = { page, time: performance.now() };
    if (page !== last.page || this.lastPopup.time - last.time > POPUP_OPENS_WITHIN_MS)
      this.send(BRIDGE_OUT_EVENTS.OpenPopup, link);
  }

  sendAnalyticEvent(name: string, params?: object | null): void {
    const flat = params ? flattenParams(params) : {};
    this.send(BRIDGE_OUT_EVENTS.OnAnalyticEventSent, name, JSON.stringify(flat));
  }

  private createMessage<Details extends unknown[] = []>(name: string): (...details: Details) => void {
    return (...details) => this.send(name, ...details);
  }
}

/** For loggers, which must not wait for the facade: they start before it. */
export function sendBridgeLog(...args: unknown[]): void {
  nativeBridge.send(BRIDGE_OUT_EVENTS.SendLog, ...args).catch(noop);
}
