/*
 * Wraps a part of a tile in a tooltip when asked to, and words the tooltip of the download button.
 */
import type { ReactNode } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Tooltip } from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import { formatFileSize } from '../files/format-file-size';
import { messages } from '../messages';
import styles from './tiles.module.css';

interface AttachTooltipProps {
  isEnabled: boolean | undefined;
  text: string;
  testId: string;
  children: ReactNode;
}

export function AttachTooltip({ isEnabled, text, testId, children }: AttachTooltipProps) {
  // Without the flag, be it false or undefined, the children are returned with no wrapper.
  if (!isEnabled) return children;
  return (
    <Tooltip
      text={text}
      placement="top"
      disableArrow
      hoverDelay={50}
      zIndex="var(--positioned-modal-z-index)"
      className={styles.tooltip}
      {...getTestIdProps(testId)}
    >
      {children}
    </Tooltip>
  );
}

export function getDownloadText(size: number | undefined): string {
  // Zero and undefined both give the plain text. FileAttach shows no button for a size of 0, so
  // there it stands for an unknown size.
  return size
    ? formatMessage(messages.downloadSized, { size: formatFileSize({ round: 0 })(size) })
    : formatMessage(messages.download);
}
