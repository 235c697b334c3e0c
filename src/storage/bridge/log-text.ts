import { cleanText } from '@/foundation/log-cleaners';
import { safeJsonStringify as stringifyJSONSafe } from '@/foundation/plain-data';

/** Their arguments carry an access token. */
const tokenMessages = ['AttachmentsSave', 'AttachmentsOpen', 'AttachmentsExport'];

/**
 * Their arguments hold whole caches, people's events, an access token or an address that gives a file to anybody, none
 * of which belongs in a log.
 */
const privateMessages = new Set(['DownloadFile', 'StoreData', 'StoreDataV2', ...tokenMessages]);

export function isPrivateMessage(name: string): boolean {
  return privateMessages.has(name) || name.startsWith('DB::');
}

/** The line of the native log that goes ahead of each message. */
export function getLogText(name: string, args: readonly unknown[]): string {
  const prefix = `Bridge event called ${name}`;
  const json = stringifyJSONSafe(args, null);
  if (typeof json !== 'string') return `${prefix}. Parameter parsing error`;
  return isPrivateMessage(name)
    ? `${prefix}. Params length: ${json.length}`
    : `${prefix} with params: ${cleanText(json)}`;
}
