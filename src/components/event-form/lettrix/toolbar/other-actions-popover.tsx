/*
 * Draws the toolbar button for less frequent actions and the menu it opens, with one entry for
 * inserting a link and one for clearing formatting. The open state belongs to the caller, who
 * passes `shown`, `setShown` and `toggle`; nothing is stored here. A tap on the button runs
 * `toggle`, while a tap on an entry closes the menu and then calls the caller's handler.
 */
import { formatMessage } from '@/foundation/messages';
import { Icon24ClearFormatting, Icon24Link, Icon24More } from '@/kit/icons';
import { LettrixEditorPopoverButtonControl, LettrixEditorToolbarButtonControl } from './controls';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, type PopoverShown } from './toolbar-popover';

interface OtherActionsPopoverProps extends Pick<PopoverShown, 'shown' | 'setShown' | 'toggle'> {
  isActive: boolean;
  onClickCreateLink: () => void;
  onClickClearFormatting: () => void;
}

export function LettrixEditorOtherActionsPopover({
  shown,
  setShown,
  toggle,
  isActive,
  onClickCreateLink,
  onClickClearFormatting,
}: OtherActionsPopoverProps) {
  // One text names both the dialog and its button, which has an icon and no visible caption.
  const label = formatMessage(messages.otherActions);
  // Wraps a menu action in a click handler. Closing comes first, so if `act` sets the same open
  // state, its later call wins.
  const closeAnd = (act: () => void) => () => {
    setShown(false);
    act();
  };
  return (
    <LettrixEditorToolbarPopover
      shown={shown}
      setShown={setShown}
      tooltip={label}
      button={
        <LettrixEditorToolbarButtonControl
          aria-label={label}
          aria-expanded={shown}
          beforeIcon={<Icon24More width={20} height={20} />}
          isActive={isActive}
          onClick={toggle}
          testId="other-actions-button"
        />
      }
      content={
        <div className={styles.menu}>
          <LettrixEditorPopoverButtonControl
            icon={<Icon24Link />}
            onClick={closeAnd(onClickCreateLink)}
            testId="create-link-button"
          >
            {formatMessage(messages.createLink)}
          </LettrixEditorPopoverButtonControl>
          <LettrixEditorPopoverButtonControl
            icon={<Icon24ClearFormatting />}
            onClick={closeAnd(onClickClearFormatting)}
            testId="clear-button"
          >
            {formatMessage(messages.clearFormatting)}
          </LettrixEditorPopoverButtonControl>
        </div>
      }
    />
  );
}
