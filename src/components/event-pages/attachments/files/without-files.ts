/*
 * Returns the attachments whose file key none of the others has, in their own order.
 */
import { getFileKey } from '@/config/vocabulary/file-key';
import type { AttachPayload } from './attach-entry';

export function withoutFiles<A extends AttachPayload>(
  attaches: readonly A[],
  others: readonly AttachPayload[],
): A[] {
  const keys = new Set(others.map(getFileKey));
  return attaches.filter((attach) => !keys.has(getFileKey(attach)));
}
