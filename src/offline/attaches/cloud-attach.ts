import {
  type AttachmentId,
  getAttachmentIdString,
  type OfflineFileRecord,
} from '@/storage/services/attaches-download';

/** An event's file in the cloud storage. */
export interface CloudAttach {
  url?: string | null;
  shareID?: string | null;
  filename?: string | null;
  size?: number | null;
}

/** Nothing for a file that cannot be kept on the device: one that is not shared, or is empty. */
export function toFileRecord(
  { shareID, filename, size }: CloudAttach,
  sourceDate = Date.now(),
): OfflineFileRecord | null {
  if (!shareID || !size) return null;
  return {
    id: { type: 'cloud', publicId: shareID },
    fileName: filename ?? '',
    sizeBytes: size,
    attachmentUrl: shareID,
    sourceDate,
  };
}

export function toCloudAttachmentId(attach: CloudAttach): AttachmentId | null {
  return toFileRecord(attach)?.id ?? null;
}

/** The key under which the file's status is kept. */
export function getOfflineAttachId(attach: CloudAttach): string | null {
  return getAttachmentIdString(toCloudAttachmentId(attach)) || null;
}

export function getOfflineAttachIds(attaches: readonly CloudAttach[]): string[] {
  return attaches.flatMap((attach) => getOfflineAttachId(attach) ?? []);
}
