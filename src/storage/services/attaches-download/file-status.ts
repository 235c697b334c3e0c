import { hasKey, isArray, isString } from '@/foundation/guards';
import { type AttachmentId, isAttachmentId } from './attachment-id';

/** The native app downloads the higher ones first. */
export const AttachesPriority = {
  Background: 0,
  UserViewEntity: 100,
  UserViewAttach: 200,
  UserExport: 10_000,
  UserOpen: 20_000,
} as const;
export type AttachesPriority = (typeof AttachesPriority)[keyof typeof AttachesPriority];

/** A file that the native app is asked to save, open or export. */
export interface OfflineFileRecord {
  id: AttachmentId;
  fileName: string;
  sizeBytes: number;
  attachmentUrl: string;
  /** In milliseconds since the epoch. */
  sourceDate: number;
  urgency?: AttachesPriority;
}

export interface FileStatus {
  id: AttachmentId;
  /** "cached", "not_cached", or a word of the native app's own. */
  status: string;
  /** Why it is not cached. */
  reason?: string;
  /** What to ask for again. */
  intent?: OfflineFileRecord;
}

export interface StatusEvent {
  files?: FileStatus[];
}

function isFileStatus(value: unknown): value is FileStatus {
  return hasKey(value, 'id') && isAttachmentId(value.id) && hasKey(value, 'status') && isString(value.status);
}

/** The native app gives a list either under its name or bare. */
export function readList(result: unknown, name: string): unknown[] {
  const list = hasKey(result, name) ? result[name] : result;
  return isArray(list) ? [...list] : [];
}

export function readFileStatuses(result: unknown): FileStatus[] {
  return readList(result, 'files').filter(isFileStatus);
}
