import {
  CLOUD_PUBLIC_URL,
  CLOUD_THUMB_EXTENSIONS,
  CLOUD_THUMB_URL,
  ITEM_WITHOUT_HASH_MAX_SIZE,
} from '@/config/constants';
import type { AttachPayload } from './attach-entry';
import { getFileExtension } from './file-name';

/** A browser reads "%2e" as a dot, and skips tabs and line breaks. */
const LEADS_ELSEWHERE = /(?:\.|%2e){2}|[?#\\\t\r\n]/i;

/** The id comes with other people's events, and becomes a part of an address. */
const isSafeShareId = (shareID: string) => !LEADS_ELSEWHERE.test(shareID);

export function getAttachFileUrl({ shareID, url }: AttachPayload): string | undefined {
  if (!shareID) return url || undefined;
  return isSafeShareId(shareID) ? `${CLOUD_PUBLIC_URL}/${shareID}` : undefined;
}

export function getAttachThumbUrl({ filename, size, shareID }: AttachPayload): string | undefined {
  const hasThumb =
    CLOUD_THUMB_EXTENSIONS.includes(getFileExtension(filename) ?? '') && size > ITEM_WITHOUT_HASH_MAX_SIZE;
  return hasThumb && shareID && isSafeShareId(shareID)
    ? `${CLOUD_THUMB_URL}/weblink/thumb/xw12/${shareID}`
    : undefined;
}

export function withThumbUrl<Attach extends AttachPayload>(attach: Attach): Attach & { thumbUrl?: string } {
  return { ...attach, thumbUrl: getAttachThumbUrl(attach) };
}
