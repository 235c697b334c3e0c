/*
 * Writes the line under a file's name: the upload progress, else the error, else the size. Loading
 * comes first, so an error that a loading file still carries is not shown.
 */
import { formatMessage } from '@/foundation/messages';
import { getTileErrorText } from '../attach-error-texts';
import type { ShownAttach } from '../files/attach-entry';
import { formatFileSize } from '../files/format-file-size';
import { messages } from '../messages';
import styles from './tiles.module.css';

const formatSize = formatFileSize();

function AttachUploadProgress({
  loadedSize = 0,
  totalSize = 0,
}: {
  loadedSize?: number;
  totalSize?: number;
}) {
  // Until both sizes are above zero there is only a word, which also keeps the division below from
  // a zero total.
  if (!loadedSize || !totalSize)
    return <span className={styles.detail}>{formatMessage(messages.uploading)}</span>;
  // The bar is scaled by the share sent: 512 of 2048 bytes gives scaleX(0.25).
  return (
    <>
      <span className={styles.detail}>
        {formatMessage(messages.progress, {
          loadedSize: formatSize(loadedSize),
          totalSize: formatSize(totalSize),
        })}
      </span>
      <span className={styles.progress} style={{ transform: `scaleX(${loadedSize / totalSize})` }} />
    </>
  );
}

/** The second line of a tile. */
export function AttachState({ attach: { error, loadingInfo, size } }: { attach: ShownAttach }) {
  if (loadingInfo?.isLoading) return <AttachUploadProgress {...loadingInfo} />;
  if (error !== undefined) return <span className={styles.detail}>{getTileErrorText(error)}</span>;
  // An empty file or an unknown size gets no line.
  return size ? <span className={styles.detail}>{formatFileSize({ round: 1 })(size)}</span> : null;
}
