export type RuntimeEnv = 'window' | 'sw' | 'ww';

/** The page, the service worker or the dedicated worker: the offline code runs in all three. */
export function getRuntimeEnv(): RuntimeEnv {
  if ('window' in globalThis) return 'window';
  return 'registration' in globalThis ? 'sw' : 'ww';
}

export function isServiceWorkerSupported(): boolean {
  return typeof navigator !== 'undefined' && 'serviceWorker' in navigator;
}

export function isWebWorkerSupported(): boolean {
  return typeof Worker !== 'undefined';
}
