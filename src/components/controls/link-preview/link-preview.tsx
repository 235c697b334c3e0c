/*
 * Draws a row with a link, a copy button and, if asked for, edit and delete buttons. One `url` is
 * used in three forms: the text shows it through `toShownLine`, the link's `href` has it from
 * `withScheme`, and the copy button and `openLink` take it as it came. The row keeps no state;
 * each action goes out through its callback.
 */
import { type MouseEvent, memo } from 'react';
import { EVENT_FORM_TEST_IDS } from '@/components/form-model';
import { LinkTarget, withScheme } from '@/foundation/links';
import { formatMessage } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { classNames, Link, Text } from '@/kit';
import { Icon24Delete, Icon24Edit } from '@/kit/icons';
import { hasAllowedProtocol, openLink } from '@/ui/links';
import { getTestIdProps } from '@/ui/test-attributes';
import { NOTIFY_SUCCESS_TEST_IDS } from '@/ui/toasts';
import { ExtendedIconButton } from '../buttons/extended-icon-button';
import { CopyButton } from './copy-button';
import styles from './link-preview.module.css';
import { messages } from './messages';

export interface LinkPreviewProps {
  url?: string | null;
  disabled?: boolean;
  deletable?: boolean;
  editable?: boolean;
  onLinkClick?: () => void;
  onCopyClick?: () => void;
  onDeleteClick?: () => void;
  onEditClick?: () => void;
  className?: string;
  linkClassName?: string;
  copyButtonTestId?: string;
  testId?: string;
}

/**
 * `memo` skips drawing while the props are equal, so callbacks made anew at each render of the
 * parent undo it.
 */
export const LinkPreview = memo(function LinkPreview({
  url,
  disabled,
  deletable,
  editable,
  onLinkClick,
  onCopyClick,
  onDeleteClick,
  onEditClick,
  className,
  linkClassName,
  copyButtonTestId,
  testId,
}: LinkPreviewProps) {
  const open = (event: MouseEvent) => {
    // `openLink` does the opening; without this the browser would follow `href` as well.
    event.preventDefault();
    if (!url) return;
    onLinkClick?.();
    openLink(url, LinkTarget.blank);
  };
  const address = url ? withScheme(url) : '';
  // Other people write this address, and a long press follows it past our handler.
  const linkProps = hasAllowedProtocol(address)
    ? { href: address, target: '_blank', rel: 'noopener noreferrer' }
    : {};
  // Shared by both branches below: a disabled row shows the text without the link, but keeps its
  // copy button.
  const text = <Text className={styles.text}>{url && toShownLine(url)}</Text>;

  return (
    <div className={classNames(styles.row, className)} {...getTestIdProps(testId)}>
      <div className={classNames(styles.area, linkClassName)}>
        {disabled ? (
          text
        ) : (
          <Link {...linkProps} className={styles.link} onClick={open}>
            {text}
          </Link>
        )}
      </div>
      {editable && (
        <ExtendedIconButton
          mode="tertiary"
          icon={<Icon24Edit />}
          aria-label={formatMessage(messages.edit)}
          dataTestId={EVENT_FORM_TEST_IDS.EDIT_CALL_URL}
          onClick={onEditClick}
        />
      )}
      <CopyButton
        textToCopy={url}
        tabIndex={0}
        onClick={onCopyClick}
        successMessageTestId={NOTIFY_SUCCESS_TEST_IDS.CopyCall}
        buttonTestId={copyButtonTestId}
      />
      {deletable && (
        <ExtendedIconButton
          mode="tertiary"
          icon={<Icon24Delete />}
          aria-label={formatMessage(messages.remove)}
          dataTestId={EVENT_FORM_TEST_IDS.DELETE_CALL_URL}
          onClick={onDeleteClick}
        />
      )}
    </div>
  );
});
