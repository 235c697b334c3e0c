/*
 * Draws a share button for one calendar and, on a click, sends a statistic and asks the modal
 * manager for the sharing card. The card gets the uid alone and finds the rest itself.
 */
import { sendSharingLinkIconClickStat } from '@/client/models';
import { formatMessage } from '@/foundation/messages';
import { IconButton } from '@/kit';
import { Icon24Share } from '@/kit/icons';
import { ModalId, useModalManager } from '@/ui/modals';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './share-popover.module.css';

interface SharePopoverProps {
  uid: string;
  title: string;
  /**
   * Affects just the icon's class and the test id, as in `icon-share-id:true`.
   */
  isShared: boolean;
}

/** Opens the card with a calendar's link; its colour tells whether there is one. */
export function SharePopover({ uid, title, isShared }: SharePopoverProps) {
  const manager = useModalManager();

  function open(): void {
    sendSharingLinkIconClickStat();
    // Without a manager the click is still counted, but no card opens.
    manager?.showModal(ModalId.DROPDOWN_SHARE, { uid });
  }

  return (
    <IconButton
      label={formatMessage(messages.shareCalendar, { title })}
      onClick={open}
      {...getTestIdProps(`icon-share-id:${isShared}`)}
    >
      <Icon24Share width={18} height={18} className={isShared ? styles.shared : styles.private} />
    </IconButton>
  );
}
