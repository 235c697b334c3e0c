/*
 * Makes list entries of chosen files and moves them through an upload. Names are settled first,
 * then the files are split by total size, and each becomes a pending entry that later turns into a
 * failed or an uploaded one. The functions return new objects and leave their arguments as they
 * were.
 */
import { MAX_ATTACHES_SIZE } from '@/config/constants';
import { createUuid } from '@/foundation/ids';
import { type AttachEntry, AttachErrorType } from './attach-entry';
import { normalizeFileName, toFreeFileName } from './file-name';

function isAttachOversized(size: number): boolean {
  // A total equal to the limit is already too much.
  return size >= MAX_ATTACHES_SIZE;
}

/** The copies only point at the chosen files: nothing is read. */
export function prepareFilesForUpload(files: readonly File[], names: readonly string[]): File[] {
  const taken = [...names];
  return files.map((file) => {
    const name = toFreeFileName(normalizeFileName(file.name), taken);
    // Names given in this round are taken as well, or two files chosen together could end up with
    // the same one.
    taken.push(name);
    return new File([file], name, { type: file.type, lastModified: file.lastModified });
  });
}

/** A file that is too large does not keep out the smaller ones after it. */
export function splitBySizeLimit<F extends { size: number }>(files: readonly F[], usedSize: number) {
  const oversized: F[] = [];
  const notOversized: F[] = [];
  let used = usedSize;
  for (const file of files) {
    // Only accepted files add to the sum, so a refused one uses up no space.
    if (isAttachOversized(used + file.size)) oversized.push(file);
    else {
      notOversized.push(file);
      used += file.size;
    }
  }
  return { oversized, notOversized };
}

export function toPendingAttach({ name, size }: File): AttachEntry {
  const loadingInfo = { isLoading: true };
  return { id: createUuid(), filename: name, size, url: null, shareID: null, isSaved: false, loadingInfo };
}

export function toFailedAttach(entry: AttachEntry, error: AttachErrorType): AttachEntry {
  return { ...entry, error, loadingInfo: { isLoading: false } };
}

export function appendNewAttaches(
  list: readonly AttachEntry[],
  pending: readonly AttachEntry[],
  oversized: readonly File[],
): AttachEntry[] {
  const refused = oversized.map((file) => toFailedAttach(toPendingAttach(file), AttachErrorType.OverSized));
  return [...list, ...pending, ...refused];
}

export function applyUploadResult(
  entry: AttachEntry,
  uploaded: { name: string },
  weblink: { id: string; url: string },
): AttachEntry {
  // The id stays, as the upload finds its entry by it. The name may change here, and the link
  // makes the entry ready.
  return {
    ...entry,
    filename: uploaded.name,
    shareID: weblink.id,
    url: weblink.url,
    loadingInfo: { isLoading: false },
  };
}
