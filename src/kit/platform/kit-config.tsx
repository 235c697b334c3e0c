/*
 * Carries the kit's settings down the tree through a context. A provider lays its given fields
 * over the enclosing config, so nested providers need to name only what changes.
 */
import { createContext, type PropsWithChildren, useContext } from 'react';
import { readPlatformInfo } from './start-up-facts';
import { TOKENS_CLASS_NAMES, type TokensClassNames } from './tokens-class-names';
import { useDeepStableObject } from './use-deep-stable-object';

export type KitPlatform = 'android' | 'ios' | 'tesmarcom';
export type KitAppearance = 'light' | 'dark';

export interface KitConfig {
  platform: KitPlatform;
  appearance?: KitAppearance;
  tokensClassNames: TokensClassNames;
  locale: string;
  isWebView: boolean;
  transitionMotionEnabled: boolean;
  hasCustomPanelHeaderAfter: boolean;
  customPanelHeaderAfterMinWidth: number;
}

const KitConfigContext = createContext<KitConfig>({
  // Read when first asked for: the user agent is nobody's business while modules load.
  get platform() {
    // `system` is either `ios` or empty, so everything that is not iOS becomes `android`.
    return readPlatformInfo().system || 'android';
  },
  tokensClassNames: TOKENS_CLASS_NAMES,
  locale: 'ru',
  isWebView: false,
  transitionMotionEnabled: true,
  hasCustomPanelHeaderAfter: false,
  customPanelHeaderAfterMinWidth: 90,
});

export const useConfigProvider = (): KitConfig => useContext(KitConfigContext);

export const useKitPlatform = (): KitPlatform => useContext(KitConfigContext).platform;

export function ConfigProvider({ children, ...given }: PropsWithChildren<Partial<KitConfig>>) {
  const enclosing = useConfigProvider();
  // A prop passed as undefined must not wipe out the enclosing value.
  const fields = Object.entries(given).filter(([, value]) => value !== undefined);
  // The merged object is new on each draw; holding on to an equal old one spares the context's
  // readers a redraw.
  const config = useDeepStableObject<KitConfig>({ ...enclosing, ...Object.fromEntries(fields) });
  return <KitConfigContext.Provider value={config}>{children}</KitConfigContext.Provider>;
}
