/*
 * Applies the theme and the background colour that arrive over the bridge, and renders its
 * children unchanged.
 */
import type { PropsWithChildren } from 'react';
import { ThemeAppearance } from '@/config';
import { isString } from '@/foundation/guards';
import { BRIDGE_IN_EVENTS } from '@/storage/bridge';
import { useNativeRequests } from '@/storage/bridge/react';
import { setAppearance } from '@/ui/theme';

/** Follows the colours that the user chooses in the native app. */
export function NativeThemeListener({ children }: PropsWithChildren) {
  useNativeRequests({
    [BRIDGE_IN_EVENTS.SetTheme]: (theme) => {
      // Anything but the dark value, a malformed payload included, gives the light theme.
      void setAppearance(theme === ThemeAppearance.dark ? ThemeAppearance.dark : ThemeAppearance.light);
    },
    // Inline and important, so it outranks normal rules for this property on the root element. A
    // payload that is no string changes nothing.
    [BRIDGE_IN_EVENTS.SetBgColor]: (color) => {
      if (isString(color))
        document.documentElement.style.setProperty('--kesto--color_background', color, 'important');
    },
  });
  return children;
}
