/*
 * Reads a button element's data attributes once and splits them in two: parameters for the address
 * of the button's frame, and callbacks that LoginButtons runs on the frame's messages.
 */
import { isFunction } from '@/foundation/guards';
import { BUTTON_TYPE_LOGIN } from './constants';
import type { RuntimeLog } from './runtime-log';

type Callback = (value: unknown) => void;
export type ButtonCallbacks = ReturnType<typeof readButtonSettings>['callbacks'];

/** What a button's element says of it. Its callbacks are named as functions of the page's global scope. */
export function readButtonSettings(element: HTMLElement, log: RuntimeLog) {
  function findCallback(attribute: string): Callback | undefined {
    const name = element.getAttribute(attribute);
    if (name === null) return undefined;
    // The name is a single property key, so "app.onLogin" is not followed as a path. The lookup
    // happens at once: a function that the page defines later is not found, which leaves a warning
    // and no callback.
    const found: unknown = Reflect.get(window, name);
    if (isFunction(found)) return (value) => Reflect.apply(found, undefined, [value]);
    log.warn(`Callback '${attribute}="${name}"' not found`);
    return undefined;
  }

  return {
    params: {
      type: element.getAttribute('data-type') ?? BUTTON_TYPE_LOGIN,
      ui: element.getAttribute('data-ui') ?? '',
      lang: element.getAttribute('data-lang'),
    },
    callbacks: {
      onload: findCallback('data-onload'),
      onerror: findCallback('data-onerror'),
      onclick: findCallback('data-onclick'),
      onbeforeclick: findCallback('data-onbeforeclick'),
      onlogin: findCallback('data-onlogin'),
      onlogout: findCallback('data-onlogout'),
    },
  };
}
