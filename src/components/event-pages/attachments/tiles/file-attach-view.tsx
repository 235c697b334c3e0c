/*
 * Lays out one tile, an icon or thumbnail and the caller's content, for files and for the letter
 * alike. The whole tile is clickable: clicks on the content bubble up to it, so a button inside
 * that has an action of its own must stop them.
 */
import type { ComponentType, ReactNode } from 'react';
import { classNames } from '@/kit';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { AttachThumbnail } from './attach-thumbnail';
import styles from './tiles.module.css';

interface FileAttachViewProps {
  className?: string;
  Icon: ComponentType;
  iconColor?: string;
  thumbUrl?: string;
  /**
   * A thumbUrl without this shows the spinner; with no thumbUrl it has no effect.
   */
  isThumbReady?: boolean;
  /** The content brings the button that a keyboard reaches; its click arrives here. */
  onClick: () => void;
  children: ReactNode;
  disabled?: boolean;
  hasError?: boolean;
  isLoading?: boolean;
  /**
   * Goes only into a test attribute; the tile does not open it.
   */
  fileUrl?: string;
  testId: string;
}

export function FileAttachView({
  className,
  Icon,
  iconColor,
  thumbUrl,
  isThumbReady,
  onClick,
  children,
  disabled,
  hasError,
  isLoading,
  fileUrl,
  testId,
}: FileAttachViewProps) {
  // A failed tile drops iconColor, which leaves the colour to the styles. A disabled one gets no
  // click handler at all, so clicks from its content end here without effect.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: it widens the target of the button inside.
    <div
      className={classNames(
        styles.tile,
        hasError && styles.failed,
        isLoading && styles.loading,
        disabled && styles.disabled,
        className,
      )}
      onClick={disabled ? undefined : onClick}
      {...getTestIdProps(testId)}
      {...getTestDataProps({ 'data-file-url': encodeURI(fileUrl ?? '') })}
    >
      <div className={styles.icon} style={hasError ? undefined : { color: iconColor }}>
        <AttachThumbnail
          isLoading={isLoading || (Boolean(thumbUrl) && !isThumbReady)}
          Icon={Icon}
          thumbUrl={thumbUrl}
        />
      </div>
      <div className={styles.content}>{children}</div>
    </div>
  );
}
