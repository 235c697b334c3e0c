import { createContext, type RefObject } from 'react';

export interface KitAppRoot {
  appRoot: RefObject<HTMLElement | null>;
  portalRoot: RefObject<HTMLElement | null>;
  mode: 'partial' | 'full' | 'embedded';
  embedded: boolean;
  /** Whether the user works with the keyboard right now: only then are focus rings of any use. */
  keyboardInput: boolean;
  disablePortal: boolean;
}

export const KitAppRootContext = createContext<KitAppRoot>({
  appRoot: { current: null },
  portalRoot: { current: null },
  mode: 'full',
  embedded: false,
  keyboardInput: false,
  disablePortal: false,
});
