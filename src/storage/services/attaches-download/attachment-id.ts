/*
 * Tells the kinds of attachment id apart and gives an id one string that can serve as a key or go
 * into statistics.
 */
import { isPlainObject, isString } from '@/foundation/guards';

export type AttachmentId =
  { type: 'cloud'; publicId: string } | { type: 'cloud_stock' | 'mail'; messageId: string; attachId: string };

export function isAttachmentId(value: unknown): value is AttachmentId {
  if (!isPlainObject(value)) return false;
  return value.type === 'cloud'
    ? isString(value.publicId)
    : value.type === 'cloud_stock' || value.type === 'mail';
}

export function getAttachmentIdString(id: AttachmentId | null | undefined): string {
  if (!isAttachmentId(id)) return '';
  // Message '7' with attachment '2' of type 'mail' gives 'mail:7::2'; the type in front keeps ids
  // of different kinds apart.
  return id.type === 'cloud' ? `cloud:${id.publicId}` : `${id.type}:${id.messageId}::${id.attachId}`;
}

function isCloudAttachmentId(id: AttachmentId): boolean {
  return id.type === 'cloud';
}

export function isCloudFile({ id }: { id: AttachmentId }): boolean {
  return isCloudAttachmentId(id);
}
