/*
 * Joins the attachment list of an event form to the cloud. useAttachList supplies the entries,
 * useAttachUploads changes them, and three more hooks prepare them for display in FilesSelect.
 * Clicks go to download or open, which call CloudAttachesService and turn its result into
 * analytics and toasts.
 */
import { memo } from 'react';
import type { AttachesRowProps } from '@/components/event-form';
import { DOWNLOAD_ATTACH_BY_CLICK_ENABLED } from '@/config/constants';
import { attachAnalytics } from '../attach-analytics';
import { CloudAttachesService } from '../cloud/cloud-attaches-service';
import { showDownloadError, showOpenError } from '../error-toasts';
import { type AttachEntry, isReadyCloudAttach, toAttachPayload } from '../files/attach-entry';
import { waitUntilShown } from '../files/download-file-by-url';
import { FormFieldAttaches } from '../tiles/attaches-list';
import { FilesSelect } from './files-select';
import {
  useAttachFileUrls,
  useAttachOfflineStatus,
  useAttachThumbs,
  useRegisterSavedAttaches,
} from './shown-attaches';
import { useAttachList } from './use-attach-list';
import { useAttachUploads } from './use-attach-uploads';

async function download(attach: AttachEntry): Promise<void> {
  // Entries that are not ready cloud files, for example because they have no usable payload yet,
  // are passed over silently.
  if (!isReadyCloudAttach(attach)) return;
  const { ok, error } = await CloudAttachesService.get().downloadAttach(toAttachPayload(attach));
  if (ok) {
    attachAnalytics.sendAttachDownload();
    // The promise stays open until this wait ends, and FilesSelect receives it through its
    // handlers.
    return waitUntilShown();
  }
  attachAnalytics.sendAttachDownloadError(error);
  showDownloadError(error);
}

async function open(attach: AttachEntry, eventUri: AttachesRowProps['eventUri']): Promise<void> {
  if (!isReadyCloudAttach(attach)) return;
  const { ok, data } = await CloudAttachesService.get().openAttach(toAttachPayload(attach));
  if (ok) attachAnalytics.sendAttachViewing(attach.filename);
  if (data === 'unsafe') attachAnalytics.sendAttachBadUrl(eventUri);
  // Tests the data instead of ok, because 'unsafe' comes as an ok result and still needs the
  // toast.
  if (data !== 'opened') showOpenError();
}

/** The files of an event, which lie in the user's cloud. */
export const Attaches = memo(function Attaches(props: AttachesRowProps) {
  const list = useAttachList(props);
  const { onAdd, onRemove } = useAttachUploads(list);
  // Applied from the inside out: thumbnails first, then file addresses, then the offline status.
  // The hook below gets the plain entries, without these additions.
  const shown = useAttachOfflineStatus(useAttachFileUrls(useAttachThumbs(list.entries)));
  useRegisterSavedAttaches(list.entries);

  return (
    <FormFieldAttaches>
      <FilesSelect
        attaches={shown}
        isEditable={props.isEditable}
        downloadAllArchiveName={props.downloadAllArchiveName}
        onAdd={(files) => void onAdd(files)}
        onRemove={(attach) => void onRemove(attach)}
        onAttachClick={(attach) =>
          DOWNLOAD_ATTACH_BY_CLICK_ENABLED ? download(attach) : open(attach, props.eventUri)
        }
        onAttachDownload={download}
      />
    </FormFieldAttaches>
  );
});
