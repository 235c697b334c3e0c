/*
 * Finds out whether the native storage answers, and how fast. The hook starts one read after
 * mounting and turns its outcome into a state.
 */
import { useEffect, useState } from 'react';
import { MailCoreBridge } from '@/storage/bridge';

export type BridgeCheck = { state: 'waiting' | 'absent' | 'silent' } | { state: 'answered'; tookMs: number };

const probeKey = 'super-app-view';

/** Asks the native side for a stored value and times its answer. */
export function useBridgeCheck(): BridgeCheck {
  const [check, setCheck] = useState<BridgeCheck>({ state: 'waiting' });
  useEffect(() => {
    // Keeps an answer that comes after unmounting from setting state.
    let isCurrent = true;
    askBridge()
      .then((result) => isCurrent && setCheck(result))
      .catch(() => isCurrent && setCheck({ state: 'silent' }));
    return () => {
      isCurrent = false;
    };
  }, []);
  return check;
}

async function askBridge(): Promise<BridgeCheck> {
  const { bridge } = MailCoreBridge.get();
  // Without native storage there is nothing to time.
  if (!bridge.isStorageSupports()) return { state: 'absent' };
  const storage = new bridge.Storage();
  // A read that times out may still resolve, so the event decides, not the promise.
  let isSilent = false;
  storage.on('ReadDataTimeout', () => {
    isSilent = true;
  });
  const askedAt = performance.now();
  await storage.getItem(probeKey);
  // The time-out is told right after the read has ended.
  await Promise.resolve();
  return isSilent ? { state: 'silent' } : { state: 'answered', tookMs: performance.now() - askedAt };
}
