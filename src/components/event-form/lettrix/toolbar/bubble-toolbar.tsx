/*
 * Draws the toolbar that floats by the text and turns its buttons into editor commands. The state
 * of the buttons is read from the editor while drawing, so they are as fresh as the last drawing.
 * Commands go through a chain that first returns the focus to the text, which a click on a button
 * may have taken. The open state of the actions menu and of the link popover is held here, because
 * an item of the first opens the second.
 */
import { autoPlacement, offset, shift } from '@floating-ui/dom';
import type { Editor } from '@tiptap/core';
import { useMemo } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24Bold, Icon24Italic, Icon24Underline } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { BubbleMenu } from '../layer/bubble-menu';
import type { FloatingOptions } from '../layer/floating-popup';
import {
  LettrixEditorToolbarButtonControlColor,
  LettrixEditorToolbarButtonControlHighlight,
} from './color-controls';
import { LettrixEditorToolbarButtonControl, LettrixEditorToolbarDivider } from './controls';
import { LettrixEditorCreateLinkPopover } from './create-link-popover';
import { LettrixEditorListPopover } from './list-popover';
import { messages } from './messages';
import { LettrixEditorOtherActionsPopover } from './other-actions-popover';
import styles from './toolbar.module.css';
import { usePopoverShown } from './toolbar-popover';

/**
 * The mark serves as the name in the schema, the key of its message and the start of the test id.
 * The literal types kept by "as const" let the command be called by its name on the chain.
 */
const EMPHASES = [
  { mark: 'bold', command: 'toggleBold', Icon: Icon24Bold },
  { mark: 'italic', command: 'toggleItalic', Icon: Icon24Italic },
  { mark: 'underline', command: 'toggleUnderline', Icon: Icon24Underline },
] as const;

/** The screen ends where the keyboard begins. */
function getFloatingOptions(container: HTMLElement | null): FloatingOptions {
  // The steps run in this order, each from the position the last one left: a gap of 8 pixels, then
  // above or below, then a push back into view. With crossAxis that push also works vertically, so
  // the toolbar may cover the text when neither side has room. On a screen 360 wide, a toolbar 300
  // wide that would start at 100 ends at 400; the limit is 344, so it starts at 44.
  return {
    container,
    middleware: [
      offset(8),
      autoPlacement({ alignment: 'start', allowedPlacements: ['top-start', 'bottom-start'] }),
      shift({ crossAxis: true, padding: { top: 8, bottom: 8, left: 8, right: 16 } }),
    ],
  };
}

interface BubbleToolbarProps {
  editor: Editor;
  bubbleToolbarRoot: HTMLElement | null;
}

export function LettrixEditorBubbleToolbar({ editor, bubbleToolbarRoot }: BubbleToolbarProps) {
  // Keeps the same options object between drawings, so they change only when the container does.
  const floatingOptions = useMemo(() => getFloatingOptions(bubbleToolbarRoot), [bubbleToolbarRoot]);
  const otherActions = usePopoverShown();
  const linkPopover = usePopoverShown();

  return (
    <BubbleMenu editor={editor} floatingOptions={floatingOptions} className={styles.bubble}>
      <div
        role="toolbar"
        aria-label={formatMessage(messages.toolbar)}
        className={styles.toolbar}
        {...getTestIdProps('lettrix-editor-toolbar')}
      >
        <div className={styles.row}>
          {EMPHASES.map(({ mark, command, Icon }) => (
            <LettrixEditorToolbarButtonControl
              key={mark}
              tooltip={formatMessage(messages[mark])}
              beforeIcon={<Icon width={20} height={20} />}
              isActive={editor.isActive(mark)}
              aria-pressed={editor.isActive(mark)}
              onClick={() => editor.chain().focus()[command]().run()}
              testId={`${mark}-button`}
            />
          ))}
          <LettrixEditorToolbarDivider />
          <LettrixEditorToolbarButtonControlColor editor={editor} />
          <LettrixEditorToolbarButtonControlHighlight editor={editor} />
          <LettrixEditorToolbarDivider />
          <LettrixEditorListPopover editor={editor} />
          <LettrixEditorToolbarDivider />
          <LettrixEditorOtherActionsPopover
            {...otherActions}
            isActive={otherActions.shown || linkPopover.shown}
            onClickCreateLink={linkPopover.open}
            onClickClearFormatting={() => editor.chain().focus().unsetAllMarks().run()}
          />
        </div>
        <LettrixEditorCreateLinkPopover {...linkPopover} editor={editor} />
      </div>
    </BubbleMenu>
  );
}
