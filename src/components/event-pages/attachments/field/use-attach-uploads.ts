/*
 * Carries chosen files into the list and to the cloud. They get free names, are split by the total
 * size limit and appear as pending or refused entries before the cloud is asked whether it can
 * take them. If it can, the pending ones are uploaded side by side, and each ends as finished or
 * failed. If not, the entries just added go out again, and an error or the licence terms are
 * shown. Work that has waited reads the list through getEntries, since the entries of a render may
 * be old by then.
 */
import { sumBy } from 'es-toolkit';
import { useEffect } from 'react';
import { MAX_ATTACH_SIZE } from '@/config/constants';
import type { CoreError } from '@/foundation/errors';
import { useLatestCallback } from '@/foundation/state/react';
import { useHoldUnsaved } from '@/navigation';
import { ModalId, useModalManager } from '@/ui/modals';
import { attachAnalytics } from '../attach-analytics';
import { CloudAttachesService } from '../cloud/cloud-attaches-service';
import { ATTACHES_ERROR_KIND, getAttachErrorType } from '../cloud/cloud-errors';
import { showAttachError } from '../error-toasts';
import { type AttachEntry, isReadyCloudAttach } from '../files/attach-entry';
import {
  appendNewAttaches,
  applyUploadResult,
  prepareFilesForUpload,
  splitBySizeLimit,
  toFailedAttach,
  toPendingAttach,
} from '../files/new-attaches';
import type { AttachList } from './use-attach-list';

async function upload(file: File, id: string, { getEntries, update }: AttachList): Promise<void> {
  // Taken out again while the cloud was being asked.
  if (!getEntries().some((entry) => entry.id === id)) return;
  // Looks the entry up by id in the list of the moment, and changes it only while it is loading.
  // Late progress, or a result for an entry that was removed, changes nothing.
  const change = (next: (entry: AttachEntry) => AttachEntry) =>
    update((list) =>
      list.map((entry) => (entry.id === id && entry.loadingInfo?.isLoading ? next(entry) : entry)),
    );
  const result = await CloudAttachesService.get().uploadAttach({
    file,
    onUploadProgress: ({ loaded, total }) =>
      change((entry) => ({
        ...entry,
        loadingInfo: { isLoading: true, loadedSize: loaded, totalSize: total },
      })),
  });
  if (!result.ok) return change((entry) => toFailedAttach(entry, getAttachErrorType(result.error)));
  const { uploaded, weblink } = result.data;
  attachAnalytics.sendAttachUpload(uploaded.name);
  change((entry) => applyUploadResult(entry, uploaded, weblink));
}

function addToList(chosen: readonly File[], { getEntries, update }: AttachList) {
  const known = getEntries();
  const files = prepareFilesForUpload(
    chosen,
    known.map(({ filename }) => filename),
  );
  const { oversized, notOversized } = splitBySizeLimit(
    files,
    sumBy(known, ({ size }) => size),
  );
  const uploads = notOversized.map((file) => ({ file, entry: toPendingAttach(file) }));
  const entries = appendNewAttaches(
    known,
    uploads.map(({ entry }) => entry),
    oversized,
  );
  update(() => entries);
  // Known entries stay in front, so those from known.length on are the new ones, refused files
  // included. With 3 known and 2 chosen, these are the ids at 3 and 4.
  return { files, uploads, addedIds: entries.slice(known.length).map(({ id }) => id) };
}

function cancelIfUploading({ filename, loadingInfo }: AttachEntry): void {
  // A loading entry still has the name its upload was started with; the cloud's own name replaces
  // it only on success.
  if (loadingInfo?.isLoading) CloudAttachesService.get().cancelUploadAttach({ filename });
}

/** Adding files to the list and to the cloud, and taking them out again. */
export function useAttachUploads(list: AttachList) {
  const modals = useModalManager();
  const { entries, getEntries, update } = list;
  // Leaving ends them, and until then the event has no change that would be asked about.
  useHoldUnsaved(entries.some(({ loadingInfo }) => loadingInfo?.isLoading));

  const offerTerms = (files: readonly File[], refusal: CoreError): void => {
    const close = modals?.showModal(ModalId.CLOUD_LICENSE, {
      onConfirm: async () => {
        const acceptance = await CloudAttachesService.get().acceptLicenseAgreement();
        if (acceptance.ok) {
          close?.();
          // Starts over with the files as they were chosen. Their first entries are gone by now,
          // so names and sizes are worked out again beside the current list.
          void onAdd(files);
          return;
        }
        attachAnalytics.sendBadCloudInfo(refusal);
        showAttachError(acceptance.error);
      },
    });
  };

  const onAdd = useLatestCallback(async (chosen: readonly File[]): Promise<void> => {
    // At once, and not when the cloud has answered: a save meanwhile would leave them behind.
    const { files, uploads, addedIds } = addToList(chosen, list);
    const { ok, error } = await CloudAttachesService.get().checkCanUploadFiles();
    if (ok) {
      // For statistics alone: this keeps no file out, and the ones refused for the total size are
      // counted as well.
      for (const { size } of files) if (size >= MAX_ATTACH_SIZE) attachAnalytics.sendAttachBodyTooBig();
      await Promise.all(uploads.map(({ file, entry }) => upload(file, entry.id, list)));
      return;
    }
    update((current) => current.filter(({ id }) => !addedIds.includes(id)));
    // The refusal is handed on and not reported yet, as accepting the terms may settle it. It goes
    // into statistics only if the acceptance fails.
    if (error.kind === ATTACHES_ERROR_KIND.LA_NOT_ACCEPTED) return offerTerms(chosen, error);
    if (error.kind === ATTACHES_ERROR_KIND.LA_REQUEST) attachAnalytics.sendBadCloudInfo(error);
    showAttachError(error);
  });

  const onRemove = useLatestCallback(async (entry: AttachEntry) => {
    cancelIfUploading(entry);
    // First out of the list: a save during the deletion must not name the file.
    update((current) => current.filter(({ id }) => id !== entry.id));
    // Uploaded here and not marked by a save, so the file goes from the cloud too. A saved one
    // only leaves the list.
    if (!entry.isSaved && isReadyCloudAttach(entry)) {
      await CloudAttachesService.get().deleteAttach({ filename: entry.filename });
    }
  });

  useEffect(
    () => () => {
      // Before the update, which drops the very entries that this loop looks for.
      getEntries().forEach(cancelIfUploading);
      // What has not begun yet finds itself gone, and does not begin.
      update((list) => list.filter(({ loadingInfo }) => !loadingInfo?.isLoading));
    },
    [getEntries, update],
  );

  return { onAdd, onRemove };
}
