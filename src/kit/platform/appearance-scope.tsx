/*
 * Sets an appearance for a subtree in two steps: a nested config carries the new value, and a
 * provider inside it looks up the matching tokens class and adds it to the direct children. The
 * provider has to stay inside the config, or it would read the enclosing appearance.
 */
import {
  Children,
  cloneElement,
  Fragment,
  isValidElement,
  type PropsWithChildren,
  type ReactNode,
} from 'react';
import { classNames } from '../element/class-names';
import { ConfigProvider, type KitAppearance, useConfigProvider } from './kit-config';
import { TOKENS_CLASS_NAMES, type TokensClassNames } from './tokens-class-names';
import './appearance-scope.css';

const PLATFORM_NAMES = Object.keys(TOKENS_CLASS_NAMES);

/** The class that gives everything inside its element the theme's variables. */
function useThemeTokensClass(): string | undefined {
  const { platform, appearance = 'light', tokensClassNames } = useConfigProvider();
  return (
    findTokensClass(tokensClassNames, platform, appearance) ??
    findTokensClass(TOKENS_CLASS_NAMES, platform, appearance)
  );
}

function findTokensClass(names: TokensClassNames, platform: string, appearance: string): string | undefined {
  // A map with a platform among its keys is read in two steps, `names.ios.dark` for instance; one
  // without is read by appearance alone, as `names.dark`.
  const isByPlatform = PLATFORM_NAMES.some((name) => names[name]);
  const byAppearance = isByPlatform ? names[platform] : names;
  const found = typeof byAppearance === 'object' ? byAppearance[appearance] : undefined;
  // Undefined sends the caller on to the built-in names.
  return typeof found === 'string' ? found : undefined;
}

function TokensClassProvider({ children }: { children?: ReactNode }) {
  const tokensClass = useThemeTokensClass();
  // Text and fragments pass unchanged, as neither can carry a class; a child component must hand
  // `className` on to its element.
  return Children.map(children, (child) =>
    isValidElement<{ className?: string }>(child) && child.type !== Fragment
      ? cloneElement(child, {
          className: classNames(
            tokensClass,
            'kestoTokensClassProvider--default-color',
            child.props.className,
          ),
        })
      : child,
  );
}

/** Gives a part of the screen an appearance of its own. */
export function AppearanceScope({ value, children }: PropsWithChildren<{ value: KitAppearance }>) {
  return (
    <ConfigProvider appearance={value}>
      <TokensClassProvider>{children}</TokensClassProvider>
    </ConfigProvider>
  );
}
