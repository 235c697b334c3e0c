/*
 * Shows one file of an event as a tile with its name, state, offline mark and buttons for download
 * and removal. Opening and downloading go through one shared run, so the tile is busy until the
 * handler's promise ends, whichever was started; removal goes straight to its handler. The file
 * type is worked out from the name, picks icon and colour, and is passed to the handlers along
 * with the file.
 */
import type { MouseEvent } from 'react';
import { formatMessage } from '@/foundation/messages';
import { useSingleRun } from '@/foundation/state/react';
import { toShownLine } from '@/foundation/text';
import { IconButton } from '@/kit';
import { Icon24Cancel, Icon24Download } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import type { ShownAttach } from '../files/attach-entry';
import { type FileType, getFileType } from '../files/file-type';
import { messages } from '../messages';
import { AttachOfflineStatus } from './attach-offline-status';
import { AttachState } from './attach-state';
import { AttachTooltip, getDownloadText } from './attach-tooltip';
import { FileAttachView } from './file-attach-view';
import { FILE_TYPE_COLORS, FILE_TYPE_ICONS } from './file-type-looks';
import styles from './tiles.module.css';

/** A promise of its end keeps the tile busy until then. */
export type AttachHandler<Attach> = (attach: Attach, type: FileType) => unknown;

interface FileAttachProps<Attach> {
  className?: string;
  attach: Attach;
  onClick: AttachHandler<Attach>;
  isRemovable?: boolean;
  /**
   * Whether the button is there depends on isRemovable, not on this handler.
   */
  onRemoveClick?: AttachHandler<Attach>;
  isDownloadable?: boolean;
  onAttachDownload: AttachHandler<Attach>;
  withTooltip?: boolean;
  disabled?: boolean;
}

export function FileAttach<Attach extends ShownAttach>({
  className,
  attach,
  onClick,
  isRemovable,
  onRemoveClick,
  isDownloadable,
  onAttachDownload,
  withTooltip,
  disabled,
}: FileAttachProps<Attach>) {
  const { filename, size, offlineStatus } = attach;
  // For showing only; the type below is read from the filename as it came.
  const name = toShownLine(filename);
  const type = getFileType(filename);
  const isLoading = attach.loadingInfo?.isLoading === true;
  // Whatever value error holds counts, as long as it is not undefined.
  const hasError = attach.error !== undefined;
  // Separate from isLoading, which belongs to the file itself: this one lasts as long as the
  // handler of a click.
  const [isRunning, run] = useSingleRun();
  const download = (event: MouseEvent) => {
    // Without this the click would reach the tile and call onClick as well.
    event.stopPropagation();
    void run(() => onAttachDownload(attach, type));
  };
  const remove = (event: MouseEvent) => {
    // Keeps the removal from also counting as a click on the tile.
    event.stopPropagation();
    onRemoveClick?.(attach, type);
  };

  // An unknown size still gets a download button; a size of 0, loading or an error hides it. The
  // remove button depends on isRemovable alone, so a file that is loading or has failed can still
  // be taken off unless the tile is disabled. During a run AttachState is given loadingInfo
  // without sizes, so it shows the plain word and no bar, while the test id goes on following the
  // file's own loading.
  return (
    <FileAttachView
      className={className}
      Icon={FILE_TYPE_ICONS[type]}
      iconColor={FILE_TYPE_COLORS[type]}
      thumbUrl={attach.thumbUrl}
      isThumbReady={attach.isThumbReady}
      fileUrl={attach.fileUrl}
      isLoading={isLoading || isRunning}
      hasError={hasError}
      disabled={disabled}
      onClick={() => void run(() => onClick(attach, type))}
      testId={`file-attach:${name}:${isLoading ? 'loading' : 'loaded'}`}
    >
      <AttachTooltip isEnabled={withTooltip} text={name} testId="file-attach-name-tooltip">
        <button
          type="button"
          className={styles.texts}
          disabled={disabled}
          {...getTestIdProps('file-attach-name')}
        >
          <span className={styles.name}>{name}</span>{' '}
          <AttachState attach={isRunning ? { ...attach, loadingInfo: { isLoading: true } } : attach} />
        </button>
      </AttachTooltip>
      {offlineStatus && <AttachOfflineStatus status={offlineStatus} withTooltip={withTooltip} />}
      {isDownloadable && size !== 0 && !isLoading && !hasError && (
        <AttachTooltip
          isEnabled={withTooltip}
          text={getDownloadText(size)}
          testId="file-attach-download-button-tooltip"
        >
          <IconButton
            label={formatMessage(messages.downloadFile, { name })}
            className={styles.download}
            disabled={disabled}
            onClick={download}
            {...getTestIdProps('file-attach-download-button')}
          >
            <Icon24Download width={20} height={20} />
          </IconButton>
        </AttachTooltip>
      )}
      {isRemovable && (
        <IconButton
          label={formatMessage(messages.removeFile, { name })}
          className={styles.remove}
          disabled={disabled}
          onClick={remove}
          {...getTestIdProps('file-attach-remove-button')}
        >
          <Icon24Cancel width={20} height={20} />
        </IconButton>
      )}
    </FileAttachView>
  );
}
