import { noop } from '@/foundation/functions';
import { getMember, hasKey, isFunction } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/** Names that the messenger's platform defines. */
export const ZuntalPlatformAction = {
  LoadingCompleted: 'LoadingCompleted',
  GetAuth: 'GetAuth',
  OpenLink: 'OpenLink',
  GetThemeSettings: 'GetThemeSettings',
  ThemeSettings: 'ThemeSettings',
} as const;

/** What the Bralden super-app adds to them. */
export const BraldenSuperappAction = {
  LoadingCompleted: 'LoadingCompleted',
  InterceptDeeplink: 'InterceptDeeplink',
  OpenMiniapp: 'OpenMiniapp',
} as const;

/** What only the calendar says to the messenger. */
export const ZuntalBridgeAction = {
  SetLogConfig: 'SetLogConfig',
  OpenModal: 'OpenModal',
  CloseWindow: 'CloseWindow',
  SetTheme: 'SetTheme',
} as const;

export interface ZuntalSubscription {
  unsubscribe: () => void;
}

export interface ZuntalBridge {
  send: (action: string, payload?: unknown) => Promise<unknown>;
  subscribe: (name: string, callback: (payload: unknown) => void) => Promise<ZuntalSubscription>;
}

/** Without a messenger a call is never answered: silence is how the start learns that there is none. */
async function callHost(method: keyof ZuntalBridge, ...args: unknown[]): Promise<unknown> {
  const host = getPageGlobal('ZuntalBridge');
  const call = getMember(host, method);
  return isFunction(call) ? Reflect.apply(call, host, args) : new Promise(noop);
}

/** The way to the business messenger, which puts its own end on the page as `ZuntalBridge`. */
export const zuntalBridge: ZuntalBridge = {
  send: (action, payload) => callHost('send', action, payload),
  async subscribe(name, callback) {
    const subscription = await callHost('subscribe', name, callback);
    return {
      unsubscribe: () => {
        if (hasKey(subscription, 'unsubscribe') && isFunction(subscription.unsubscribe)) {
          subscription.unsubscribe();
        }
      },
    };
  },
};

/** The super-app speaks over the same wire, with more names. */
export const braldenSuperappBridge = {
  send: zuntalBridge.send,
  subscribe: zuntalBridge.subscribe,
  actions: BraldenSuperappAction,
};
