/*
 * Draws the small icon that tells whether a file is available offline, with the same words as its
 * label and its tooltip. The status picks icon and text from one table, and a click on the icon
 * stops there instead of reaching the tile around it.
 */
import { formatMessage, NEWLINE } from '@/foundation/messages';
import { classNames, stopEventPropagation } from '@/kit';
import { Icon24FileCached, Icon24FileCaching, Icon24FileNotCached } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import type { OfflineStatus } from '../files/attach-entry';
import { messages } from '../messages';
import { AttachTooltip } from './attach-tooltip';
import styles from './tiles.module.css';

/**
 * Each offline status needs an entry here: without one there would be nothing to destructure
 * below.
 */
const looks = {
  downloading: { Icon: Icon24FileCaching, message: messages.downloading },
  cached: { Icon: Icon24FileCached, message: messages.cached },
  not_cached: { Icon: Icon24FileNotCached, message: messages.notCached },
};

export function AttachOfflineStatus({
  status,
  withTooltip,
}: {
  status: OfflineStatus;
  withTooltip?: boolean;
}) {
  const { Icon, message } = looks[status];
  // Of the three texts only the downloading one has an lsep to fill; it becomes a line break.
  const text = formatMessage(message, { lsep: NEWLINE });
  return (
    <AttachTooltip
      isEnabled={withTooltip}
      text={text}
      testId={`file-attach-offline-status-tooltip:${status}`}
    >
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the click does nothing; it is only kept from the tile. */}
      <span
        role="img"
        aria-label={text}
        className={classNames(styles.status, status === 'cached' && styles.cached)}
        onClick={stopEventPropagation}
        {...getTestIdProps(`file-attach-offline-status:${status}`)}
      >
        <Icon width={18} height={18} />
      </span>
    </AttachTooltip>
  );
}
