import { createUuid } from '@/foundation/ids';

/** The numbers stand in test ids. */
export const AttachErrorType = {
  Virus: 0,
  OverSized: 1,
  NotEnoughSpace: 2,
  StorageNotAvailable: 3,
  NameTooLong: 4,
  Default: 5,
  EmptyFile: 6,
} as const;
export type AttachErrorType = (typeof AttachErrorType)[keyof typeof AttachErrorType];

export type OfflineStatus = 'downloading' | 'cached' | 'not_cached';

/** What an event keeps of a file in the cloud. */
export interface AttachPayload {
  filename: string;
  size: number;
  url: string | null;
  /** The id of the file's public link. */
  shareID: string | null;
}

/** What a tile shows. A letter's attachment has no size. */
export interface ShownAttach {
  /** Made here, for the list alone. Names cannot tell entries apart: the cloud may rename a file like its neighbour. */
  id: string;
  filename: string;
  size?: number;
  error?: AttachErrorType;
  loadingInfo?: { isLoading: boolean; loadedSize?: number; totalSize?: number };
  thumbUrl?: string;
  isThumbReady?: boolean;
  fileUrl?: string;
  offlineStatus?: OfflineStatus;
}

export interface AttachEntry extends AttachPayload, Omit<ShownAttach, 'size'> {
  /** A saved event may name it, so taking it out of the list must not delete its file. */
  isSaved: boolean;
}

export function toAttachPayload({ filename, size, url, shareID }: AttachPayload): AttachPayload {
  return { filename, size, url, shareID };
}

export function toSavedAttach(payload: AttachPayload): AttachEntry {
  return { ...toAttachPayload(payload), id: createUuid(), isSaved: true };
}

/** Published, and so fit to be opened, downloaded and saved with the event. */
export function isReadyCloudAttach({ shareID, url, error }: AttachEntry): boolean {
  return Boolean(shareID || url) && error === undefined;
}
