/*
 * Turns the network's state into that of the bar and mirrors it as a class on the body. Changes of
 * the network write a stored state, and the returned one is derived from it, with idle shown as
 * lost while there are unsent changes. The returned setter writes the stored state, so setting
 * idle does not hide a bar that unsent changes hold up.
 */
import { useEffect, useState } from 'react';
import { selectIsOnline, useIsOffline, useShowUnsent } from '@/client/network';
import { useChangeGlobalStateSelector } from '@/foundation/state/react';

/** Each is a class of the body too, by which the style sheet moves the bar. */
export const OfflineIdentifierState = {
  idle: 'network-idle',
  lost: 'network-lost',
  restored: 'network-restored',
} as const;
export type OfflineIdentifierState = (typeof OfflineIdentifierState)[keyof typeof OfflineIdentifierState];

const restoredShownMs = 3000;

export function useOfflineIdentifierState({
  autoIdle = false,
} = {}): [OfflineIdentifierState, (state: OfflineIdentifierState) => void] {
  const isOffline = useIsOffline();
  const hasUnsent = useShowUnsent() !== null;
  // A page that opens online starts idle, so no restored notice greets a user who has lost
  // nothing.
  const [networkState, setState] = useState<OfflineIdentifierState>(
    isOffline ? OfflineIdentifierState.lost : OfflineIdentifierState.idle,
  );
  useChangeGlobalStateSelector(selectIsOnline, ({ value: isOnline }) =>
    setState(isOnline ? OfflineIdentifierState.restored : OfflineIdentifierState.lost),
  );
  // What the server does not take outlasts the toast about it.
  const isShownForUnsent = hasUnsent && networkState === OfflineIdentifierState.idle;
  const state = isShownForUnsent ? OfflineIdentifierState.lost : networkState;

  useEffect(() => {
    for (const name of Object.values(OfflineIdentifierState))
      document.body.classList.toggle(name, name === state);
  }, [state]);

  // A new loss changes the state, and the cleanup drops the timer before it can hide the lost bar.
  useEffect(() => {
    if (!autoIdle || state !== OfflineIdentifierState.restored) return undefined;
    const timer = setTimeout(() => setState(OfflineIdentifierState.idle), restoredShownMs);
    return () => clearTimeout(timer);
  }, [autoIdle, state]);

  return [state, setState];
}
