/*
 * Offers the ordered and the bullet list in a menu behind one toolbar button. One table drives
 * both the button, which is active when the selection is in either list, and the rows, which show
 * which one it is.
 */
import type { Editor } from '@tiptap/core';
import { formatMessage } from '@/foundation/messages';
import { Icon20ChevronUp, Icon20Dropdown, Icon24List, Icon24ListOrdered } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { LettrixEditorPopoverButtonControl, LettrixEditorToolbarButtonControl } from './controls';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, usePopoverShown } from './toolbar-popover';

/**
 * The node name is used both to ask the editor what is active and to find the row's message, so a
 * new entry needs a message under the same key.
 */
const LISTS = [
  {
    node: 'orderedList',
    command: 'toggleOrderedList',
    Icon: Icon24ListOrdered,
    testId: 'ordered-list-button',
  },
  { node: 'bulletList', command: 'toggleBulletList', Icon: Icon24List, testId: 'bullet-list-button' },
] as const;

/**
 * Choosing a row toggles: the active list is taken off and the other kind replaces it. The row's
 * handler does not close the menu itself, as the colour picker's does.
 */
export function LettrixEditorListPopover({ editor }: { editor: Editor }) {
  const { shown, setShown, toggle } = usePopoverShown();
  // Only the arrow follows the open state; the active look of the button tells of the text.
  const Arrow = shown ? Icon20ChevronUp : Icon20Dropdown;
  const tooltip = formatMessage(messages.list);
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
          isActive={LISTS.some(({ node }) => editor.isActive(node))}
          aria-expanded={shown}
          className={styles.narrow}
          onClick={toggle}
          testId="list-button"
        />
      }
      content={
        <div className={styles.menu} {...getTestIdProps('list-popover')}>
          {LISTS.map(({ node, command, Icon, testId }) => (
            <LettrixEditorPopoverButtonControl
              key={node}
              icon={<Icon />}
              isActive={editor.isActive(node)}
              onClick={() => editor.chain().focus()[command]().run()}
              testId={testId}
            >
              {formatMessage(messages[node])}
            </LettrixEditorPopoverButtonControl>
          ))}
        </div>
      }
    />
  );
}
