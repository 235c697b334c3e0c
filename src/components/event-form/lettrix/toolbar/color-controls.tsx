/*
 * Ties the colour picker to two marks of the text, its colour and its highlight. Both controls
 * read the current colour from the selection and hand it to a shared palette button, which owns
 * the open state of its popover. A picked colour comes back through one callback, and a call
 * without a colour removes the mark's colour or the highlight. The focus returns to the text
 * before the command runs.
 */
import type { Editor } from '@tiptap/core';
import type { ReactNode } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24Highlight, Icon24TextColor } from '@/kit/icons';
import { useIsDarkTheme } from '@/ui/theme';
import { LettrixEditorColorPopoverContent } from './color-popover-content';
import { LettrixEditorToolbarButtonControl } from './controls';
import { WHITE } from './editor-color-palette';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, usePopoverShown } from './toolbar-popover';

interface PaletteControlProps {
  name: 'color' | 'highlight';
  icon: ReactNode;
  currentColor: string | undefined;
  isActive: boolean;
  /** Without a colour to take it away. */
  onClick: (color?: string) => void;
}

function PaletteControl({ name, icon, currentColor, isActive, onClick }: PaletteControlProps) {
  const { shown, setShown, toggle, close } = usePopoverShown();
  const tooltip = formatMessage(messages[name]);
  // Serves both the swatches and the reset button, so either choice closes the popover.
  const pick = (color?: string) => {
    onClick(color);
    close();
  };
  return (
    <LettrixEditorToolbarPopover
      shown={shown}
      setShown={setShown}
      tooltip={tooltip}
      button={
        <LettrixEditorToolbarButtonControl
          tooltip={tooltip}
          beforeIcon={icon}
          isActive={isActive}
          aria-expanded={shown}
          onClick={toggle}
          testId={`${name}-button`}
        />
      }
      content={
        <LettrixEditorColorPopoverContent
          currentColor={currentColor}
          onColorClick={pick}
          resetButtonText={formatMessage(name === 'color' ? messages.resetColor : messages.resetHighlight)}
          testId={`${name}-popover`}
        />
      }
    />
  );
}

export function LettrixEditorToolbarButtonControlColor({ editor }: { editor: Editor }) {
  const { isDarkTheme } = useIsDarkTheme();
  const current: string | undefined = editor.getAttributes('textStyle').color;
  // A white letter on the icon would vanish on a light toolbar, so it gets an outline. The test
  // compares strings: "#FFFFFF" would not count as white here.
  const isUnseen = current === WHITE && !isDarkTheme;
  const edit = () => editor.chain().focus();
  return (
    <PaletteControl
      name="color"
      icon={
        <Icon24TextColor
          width={20}
          height={20}
          className={isUnseen ? styles.outlined : undefined}
          style={{ color: current }}
        />
      }
      currentColor={current}
      isActive={editor.isActive('textStyle', { color: current })}
      onClick={(color) => (color ? edit().setColor(color) : edit().unsetColor()).run()}
    />
  );
}

/**
 * Unlike the text colour, which is set again when picked twice, the highlight is toggled: picking
 * the colour the selection already has takes it off, and another colour replaces it.
 */
export function LettrixEditorToolbarButtonControlHighlight({ editor }: { editor: Editor }) {
  const edit = () => editor.chain().focus();
  return (
    <PaletteControl
      name="highlight"
      icon={<Icon24Highlight width={20} height={20} />}
      currentColor={editor.getAttributes('highlight').color}
      isActive={editor.isActive('highlight')}
      onClick={(color) => (color ? edit().toggleHighlight({ color }) : edit().unsetHighlight()).run()}
    />
  );
}
