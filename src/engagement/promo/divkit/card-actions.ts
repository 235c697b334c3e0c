/*
 * Runs the commands that a card sends as custom addresses. The name in the address picks a
 * handler, which either calls the promo item directly or first fills the payload's arguments with
 * parameters and passes them to the host's functions. Unknown names do nothing, and unusable
 * arguments are logged.
 */
import { hasKey, isArray, isFunction, isPlainObject, isString } from '@/foundation/guards';
import type { VexorParams } from '@/foundation/page';
import { divkitLog } from '../debug-logger';
import type { TooltipModel } from '../models/tooltip-model';

export interface CardAction {
  url: string;
  payload?: unknown;
}

type CardItem = Pick<TooltipModel, 'id' | 'close' | 'complete' | 'hide' | 'snooze'> & {
  updatePositionThrottled: () => void;
};
type ActionHandler = (call: { action: CardAction; item: CardItem }) => void;
type Params = Readonly<Record<string, unknown>>;

export interface CardActionOptions {
  vexorSend: (name: string, params?: VexorParams) => void;
  windowOpen: (url: string, target?: string) => void;
  customParams?: Params;
  customActions?: Record<string, ActionHandler>;
}

const CUSTOM_ACTION = /^custom:\/\/([^/?#:]+)/i;
const SCRIPT_PROTOCOLS = ['javascript:', 'data:', 'vbscript:'];

/** Replaces each text "$name", in keys too, by the parameter of that name. */
export function substitutePromoParams(value: unknown, params: Params): unknown {
  if (isArray(value)) return value.map((entry) => substitutePromoParams(entry, params));
  if (isPlainObject(value)) {
    const entries = Object.entries(value).map((entry) =>
      entry.map((part) => substitutePromoParams(part, params)),
    );
    // An entry is dropped when its key becomes empty or undefined, as "$event" does without a
    // parameter of that name.
    return Object.fromEntries(entries.filter(([key]) => key));
  }
  // Only a text that starts with "$" is replaced, and as a whole: "Hi $name" stays as it is.
  if (!isString(value) || !value.startsWith('$')) return value;
  // A Map finds own names only, so "$constructor" does not reach an inherited property.
  const param = new Map(Object.entries(params)).get(value.slice(1));
  return isFunction(param) ? param() : param;
}

/** Read as the browser does, which skips blanks and line breaks in a scheme. */
function isScriptAddress(address: string): boolean {
  const link = document.createElement('a');
  link.href = address;
  return SCRIPT_PROTOCOLS.includes(link.protocol);
}

/** Runs what a card asks of the page by an address such as "custom://close". */
export function runCardAction(action: CardAction, item: CardItem, options: CardActionOptions): void {
  const withArguments = (run: (first: string, second: unknown) => void) => () => {
    const args = hasKey(action.payload, 'args') ? action.payload.args : undefined;
    // The host's parameters come last and may replace id_promo.
    const filled = substitutePromoParams(args, { id_promo: item.id, ...options.customParams });
    if (isArray(filled) && isString(filled[0])) run(filled[0], filled[1]);
    else divkitLog.error('action without arguments', item.id, action.url);
  };
  // Custom actions are spread last, so one with the same name takes the place of a built-in.
  const handlers: Record<string, ActionHandler> = {
    vexor_send: withArguments((name, params) =>
      options.vexorSend(name, isPlainObject(params) ? params : undefined),
    ),
    window_open: withArguments((url, target) => {
      if (isScriptAddress(url)) divkitLog.error('window_open', item.id, 'refused address', url);
      else options.windowOpen(url, isString(target) ? target : undefined);
    }),
    update_position: () => item.updatePositionThrottled(),
    close: () => item.close(),
    complete: () => item.complete(),
    hide: () => item.hide(),
    snooze: () => item.snooze(),
    ...options.customActions,
  };
  const name = CUSTOM_ACTION.exec(action.url)?.[1] ?? '';
  new Map(Object.entries(handlers)).get(name)?.({ action, item });
}
