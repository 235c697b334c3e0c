import { createContext, useContext, useEffect, useLayoutEffect } from 'react';

export interface KitDom {
  window?: Window & typeof globalThis;
  document?: Document;
}

/** Where the kit takes its window and document from; without a page both are absent. */
const KitDomContext = createContext<KitDom>(typeof document === 'undefined' ? {} : { window, document });

export const useKitDom = (): KitDom => useContext(KitDomContext);

/** Layout effects warn when there is no page to lay out. */
export const useLayoutEffectWhenDom = typeof document === 'undefined' ? useEffect : useLayoutEffect;

export function ownerWindowOf(node?: Node | null): Window & typeof globalThis {
  return node?.ownerDocument?.defaultView ?? window;
}

/** An element of a frame is an instance of that frame's own class, not of the page's. */
export function isHtmlElementNode(value: unknown): value is HTMLElement {
  if (typeof window === 'undefined' || typeof value !== 'object' || value === null) return false;
  if (value instanceof window.HTMLElement) return true;
  const owner = 'ownerDocument' in value ? (value as Node).ownerDocument?.defaultView : null;
  return owner ? value instanceof owner.HTMLElement : false;
}

export function activeElementOf(node?: Node | null): Element | null {
  return node?.ownerDocument?.activeElement ?? null;
}

export function containsNode(parent?: Node | null, child?: Node | null): boolean {
  return Boolean(parent && child && parent.contains(child));
}

/** Tells a reference holder from an element: several controls accept either. */
export function isElementReference<T extends Element = HTMLElement>(
  value: unknown,
): value is { current: T | null } {
  return typeof value === 'object' && value !== null && Object.keys(value).includes('current');
}

type PageEvents = WindowEventMap & DocumentEventMap;

/** Hears of these events until the answered function is called. */
export function listen<Type extends keyof PageEvents>(
  target: EventTarget,
  type: Type | readonly Type[],
  listener: (event: PageEvents[Type]) => void,
  options?: AddEventListenerOptions,
): () => void {
  const types = [type].flat();
  const handler = listener as EventListener;
  for (const one of types) target.addEventListener(one, handler, options);
  return () => {
    for (const one of types) target.removeEventListener(one, handler, options);
  };
}
