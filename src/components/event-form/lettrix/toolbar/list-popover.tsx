import { formatMessage } from '@/foundation/messages';
import { Icon20ChevronUp, Icon20Dropdown, Icon24List, Icon24ListOrdered } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { LettrixEditorPopoverButtonControl, LettrixEditorToolbarButtonControl } from './controls';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, usePopoverShown } from './toolbar-popover';

interface ListAction {
  isActive: boolean;
  onClick: () => void;
}

interface ListPopoverProps {
  isActive: boolean;
  tooltip: string;
  orderedListAction: ListAction;
  bulletListAction: ListAction;
}

export function LettrixEditorListPopover({
  isActive,
  tooltip,
  orderedListAction,
  bulletListAction,
}: ListPopoverProps) {
  const { shown, setShown, toggle } = usePopoverShown();
  const Arrow = shown ? Icon20ChevronUp : Icon20Dropdown;
  return (
    <LettrixEditorToolbarPopover
      shown={shown}
      setShown={setShown}
      tooltip={tooltip}
      button={
        <LettrixEditorToolbarButtonControl
          tooltip={tooltip}
          beforeIcon={<Icon24List width={20} height={20} />}
          afterIcon={<Arrow width={14} height={12} />}
          isActive={isActive}
          aria-expanded={shown}
          className={styles.narrow}
          onClick={toggle}
          testId="list-button"
        />
      }
      content={
        <div className={styles.menu} {...getTestIdProps('list-popover')}>
          <LettrixEditorPopoverButtonControl
            {...orderedListAction}
            icon={<Icon24ListOrdered />}
            testId="ordered-list-button"
          >
            {formatMessage(messages.orderedList)}
          </LettrixEditorPopoverButtonControl>
          <LettrixEditorPopoverButtonControl
            {...bulletListAction}
            icon={<Icon24List />}
            testId="bullet-list-button"
          >
            {formatMessage(messages.bulletList)}
          </LettrixEditorPopoverButtonControl>
        </div>
      }
    />
  );
}
