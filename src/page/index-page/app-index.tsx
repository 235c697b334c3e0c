import { type ComponentType, type ReactNode, useEffect, useState } from 'react';
import { isFunction } from '@/foundation/guards';
import { coreKeeperAppReady, getPageGlobal } from '@/foundation/page';

let loading: Promise<ComponentType> | undefined;

interface AppIndexProps {
  /** The calendar reads its flags as constants, so it may load only when every source is in. */
  hasFlags?: boolean;
  /** It stays behind the calendar, which is empty until it has started. Its style hides it from then on. */
  placeholder?: ReactNode;
}

/** The calendar itself, loaded when it is first asked for. */
export function AppIndex({ hasFlags = true, placeholder }: AppIndexProps) {
  const [Root, setRoot] = useState<ComponentType>();
  if (hasFlags) loading ??= loadRoot();
  // By hand: `lazy` would have React hold the calendar back for 300 ms, as it does with whatever follows a fallback.
  useEffect(() => {
    if (hasFlags) void loading?.then((component) => setRoot(() => component));
  }, [hasFlags]);
  return (
    <>
      {Root && <Root />}
      {placeholder}
    </>
  );
}

function loadRoot(): Promise<ComponentType> | undefined {
  // Known to the build, which so keeps the calendar out of the server's bundle.
  return import.meta.env.SSR
    ? undefined
    : import('@/shell/app-root/calendar-root').then((module) => module.default, toLoadFailure);
}

function toLoadFailure(error: unknown): ComponentType {
  coreKeeperAppReady(error);
  return LoadFailure;
}

/** A script of the document tells it, which also does so when not even this code can be had. */
function LoadFailure() {
  useEffect(() => {
    const show = getPageGlobal('showLoadFailure');
    if (isFunction(show)) show();
  }, []);
  return null;
}
