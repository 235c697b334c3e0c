/*
 * Follows the document's visibility as an external store; the constant `subscribe` spares a new
 * subscription per render.
 */
import { useSyncExternalStore } from 'react';
import { listen } from '@/foundation/functions';

const subscribe = (onChange: () => void) => listen(document, 'visibilitychange', onChange);

export function useDocumentVisibility(): DocumentVisibilityState {
  return useSyncExternalStore(subscribe, () => document.visibilityState);
}
