import { useState } from 'react';
import { AppButton, FooterMenu, MenuItem } from '@/components/controls';
import { EVENT_FORM_TEST_IDS as TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { Popover, x1 } from '@/kit';
import {
  Icon24Copy,
  Icon24Delete,
  Icon24Edit,
  Icon24Filter,
  Icon24Mail,
  Icon24More,
  Icon24Spam,
} from '@/kit/icons';
import { useBackToClose } from '@/ui/native';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './event-more-params.module.css';

/** An entry is offered when its handler is given. */
interface EventMoreParamsProps {
  onSendAll?: () => void;
  onMoreParams?: () => void;
  onCopyEvent?: () => void;
  onMarkSpam?: () => void;
  onEditConfroom?: () => void;
  onDelete?: () => void;
  editConfroomButtonText: string;
  attendeesCount: number;
  isDisabled: boolean;
  onOpen: () => void;
  onClose: () => void;
}

/** The actions on an event that have no button of their own. */
export function EventMoreParams(props: EventMoreParamsProps) {
  const { onSendAll, onMoreParams, onCopyEvent, onMarkSpam, onEditConfroom, onDelete, isDisabled } = props;
  const [isShown, setIsShown] = useState(false);

  const show = (shown: boolean) => {
    if (shown === isShown) return;
    setIsShown(shown);
    (shown ? props.onOpen : props.onClose)();
  };
  useBackToClose(isShown, () => show(false));

  if (![onSendAll, onMoreParams, onCopyEvent, onMarkSpam, onDelete].some(Boolean)) return null;

  const entry = (action: () => void) => ({
    disabled: isDisabled,
    onClick: () => {
      show(false);
      action();
    },
  });

  const menu = (
    <FooterMenu className={styles.menu} {...getTestIdProps(TEST_IDS.MORE_OPTIONS_OVERLAY)}>
      {onSendAll && (
        <MenuItem
          {...entry(onSendAll)}
          disabled={false}
          icon={<Icon24Mail />}
          containerTestId={TEST_IDS.MORE_OPTIONS_ITEM_SEND_ALL}
          testId="send-to-all-in-more-options"
          {...getTestDataProps({ 'data-attendees-count': props.attendeesCount })}
        >
          {formatMessage(messages.sendToAll)}
        </MenuItem>
      )}
      {onMoreParams && (
        <MenuItem {...entry(onMoreParams)} icon={<Icon24Filter />}>
          {formatMessage(messages.moreParams)}
        </MenuItem>
      )}
      {onCopyEvent && (
        <MenuItem {...entry(onCopyEvent)} icon={<Icon24Copy />} testId={TEST_IDS.COPY_EVENT_BUTTON}>
          {formatMessage(messages.copy)}
        </MenuItem>
      )}
      {onMarkSpam && (
        <MenuItem {...entry(onMarkSpam)} icon={<Icon24Spam />} testId={TEST_IDS.MARK_EVENT_SPAM_BUTTON}>
          {formatMessage(messages.spam)}
        </MenuItem>
      )}
      {onEditConfroom && (
        <MenuItem {...entry(onEditConfroom)} icon={<Icon24Edit />} testId={TEST_IDS.EDIT_INTRANET_EVENT}>
          {props.editConfroomButtonText}
        </MenuItem>
      )}
      {onDelete && (
        <MenuItem
          {...entry(onDelete)}
          icon={<Icon24Delete className={styles.destroys} />}
          testId={TEST_IDS.DELETE_BUTTON}
        >
          <span className={styles.destroys}>{formatMessage(messages.delete)}</span>
        </MenuItem>
      )}
    </FooterMenu>
  );

  return (
    <div {...getTestIdProps(TEST_IDS.MORE_OPTIONS_CONTAINER)}>
      <Popover
        role="dialog"
        aria-label={formatMessage(messages.moreActions)}
        placement="top-end"
        offsetByCrossAxis={x1}
        usePortal={false}
        shown={isShown}
        onShownChange={show}
        content={menu}
      >
        <AppButton
          size="l"
          mode="secondary"
          appearance="neutral"
          aria-label={formatMessage(messages.moreActions)}
          before={<Icon24More />}
          testId={TEST_IDS.MORE_OPTIONS}
        />
      </Popover>
    </div>
  );
}
