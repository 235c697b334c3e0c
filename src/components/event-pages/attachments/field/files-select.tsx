/*
 * Draws the attachments part of an event form: the tiles, one error text below them, and the
 * buttons for adding files and for downloading them together. It keeps no state of its own: the
 * list comes in through the props, and changes go out through the callbacks. An empty list gets
 * the large add button if the form is editable, and a list with files gets the button group.
 */
import { FormFieldError } from '@/components/controls';
import { DOWNLOAD_ALL_ATTACHES_ENABLED, ENABLE_DOWNLOAD_ATTACH, MAX_ATTACHES_SIZE } from '@/config/constants';
import { ButtonGroup } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { createAttachErrorMessages, getShownError } from '../attach-error-texts';
import type { AttachEntry } from '../files/attach-entry';
import { AttachesList } from '../tiles/attaches-list';
import type { AttachHandler } from '../tiles/file-attach';
import { AddMoreButton, AttachButton } from './add-file-buttons';
import { DownloadAllAttachesButton } from './download-all-attaches-button';
import styles from './field.module.css';

interface FilesSelectProps {
  attaches: readonly AttachEntry[];
  isEditable: boolean;
  downloadAllArchiveName: string;
  onAdd: (files: File[]) => void;
  onRemove: (attach: AttachEntry) => void;
  /**
   * Both click handlers travel to AttachesList in the rest props, and so would a new prop that is
   * not taken out by name.
   */
  onAttachClick: AttachHandler<AttachEntry>;
  onAttachDownload: AttachHandler<AttachEntry>;
}

export function FilesSelect({
  attaches,
  isEditable,
  downloadAllArchiveName,
  onAdd,
  onRemove,
  ...list
}: FilesSelectProps) {
  const isEmpty = attaches.length === 0;
  const error = getShownError(attaches);
  // An entry that is still uploading has no shareID yet, and a failed one has an error. Of three
  // entries with one pending, two are left and the archive is offered; a single published file
  // gets no such button.
  const published = attaches.filter((attach) => attach.shareID && attach.error === undefined);

  return (
    <div {...getTestIdProps('files-select')}>
      {!isEmpty && (
        <AttachesList
          {...list}
          attaches={attaches}
          canRemove={isEditable}
          canDownload={ENABLE_DOWNLOAD_ATTACH}
          onAttachRemoveClick={onRemove}
          withTooltip
        />
      )}
      {error !== undefined && (
        <FormFieldError containerClassName={styles.error} testId={`files-select-error:${error}`}>
          {createAttachErrorMessages(MAX_ATTACHES_SIZE).get(error)}
        </FormFieldError>
      )}
      {isEmpty && isEditable && <AttachButton onAdd={onAdd} />}
      {!isEmpty && (
        <ButtonGroup stretched className={styles.buttons}>
          {isEditable && <AddMoreButton onAdd={onAdd} />}
          {DOWNLOAD_ALL_ATTACHES_ENABLED && published.length > 1 && (
            <DownloadAllAttachesButton attaches={published} archiveName={downloadAllArchiveName} />
          )}
        </ButtonGroup>
      )}
    </div>
  );
}
