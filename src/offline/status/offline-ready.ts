import { networkStatus } from '@/client/network';
import { NOTIFY_OFFLINE_READY, SW_OFFLINE_MODE_ENABLED } from '@/config/constants';
import { showOfflineReadyToast } from './offline-toasts';

let isDataReady = false;
let isPrecacheReady = false;
let isReady = false;

function announceWhenComplete(): void {
  if (isReady || !isDataReady || (SW_OFFLINE_MODE_ENABLED && !isPrecacheReady)) return;
  isReady = true;
  if (NOTIFY_OFFLINE_READY && networkStatus.isOnline()) showOfflineReadyToast();
}

/** The page's own files are in the service worker's cache. */
export function resolveSwPrecacheReady(): void {
  isPrecacheReady = true;
  announceWhenComplete();
}

/** The local copy of the calendar is set up. */
export function resolveOfflineSetupReady(): void {
  isDataReady = true;
  announceWhenComplete();
}

export function isOfflineReady(): boolean {
  return isReady;
}

export function isOfflineDataReady(): boolean {
  return isDataReady;
}
