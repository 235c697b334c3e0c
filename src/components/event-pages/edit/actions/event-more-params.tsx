/*
 * Draws the "more" menu of an event and keeps whether it is open. Opening and closing, by the menu
 * itself or by a chosen entry, go through `show`, which also tells the parent. The handlers decide
 * which entries appear, and the shared `entry` helper gives each its click behaviour.
 */
import { useState } from 'react';
import { MenuItem, MoreMenu } from '@/components/controls';
import { EVENT_FORM_TEST_IDS as TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { Icon24Copy, Icon24Delete, Icon24Edit, Icon24Filter, Icon24Mail, Icon24Spam } from '@/kit/icons';
import { getTestDataProps } from '@/ui/test-attributes';
import { messages } from '../messages';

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
  /**
   * Greys out the entries except "send to all", which sets its own `disabled`.
   */
  isDisabled: boolean;
  onOpen: () => void;
  onClose: () => void;
}

/** The actions on an event that have no button of their own. */
export function EventMoreParams(props: EventMoreParamsProps) {
  const { onSendAll, onMoreParams, onCopyEvent, onMarkSpam, onEditConfroom, onDelete, isDisabled } = props;
  const [isShown, setIsShown] = useState(false);

  // Takes the wanted state, not a toggle. A report of the state already rendered is dropped, so
  // `onOpen` and `onClose` follow real changes: `show(true)` on a closed menu calls `onOpen`, and
  // a second `show(true)` after the render does nothing.
  const show = (shown: boolean) => {
    if (shown === isShown) return;
    setIsShown(shown);
    (shown ? props.onOpen : props.onClose)();
  };

  if (![onSendAll, onMoreParams, onCopyEvent, onMarkSpam, onDelete].some(Boolean)) return null;

  // Props shared by the entries. They are spread first, so whatever an entry names after them
  // wins, as `disabled={false}` does for "send to all".
  const entry = (action: () => void) => ({
    disabled: isDisabled,
    // The menu closes before the action runs, since the action may replace the form or leave the
    // page. `onClose` is therefore heard ahead of the handler.
    onClick: () => {
      show(false);
      action();
    },
  });

  return (
    <MoreMenu
      isShown={isShown}
      onShownChange={show}
      testId={TEST_IDS.MORE_OPTIONS_CONTAINER}
      buttonTestId={TEST_IDS.MORE_OPTIONS}
      listTestId={TEST_IDS.MORE_OPTIONS_OVERLAY}
    >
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
        <MenuItem {...entry(onDelete)} destroys icon={<Icon24Delete />} testId={TEST_IDS.DELETE_BUTTON}>
          {formatMessage(messages.delete)}
        </MenuItem>
      )}
    </MoreMenu>
  );
}
