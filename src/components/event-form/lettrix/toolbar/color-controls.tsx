import type { ReactNode } from 'react';
import { formatMessage } from '@/foundation/messages';
import { Icon24Declined, Icon24Highlight, Icon24TextColor } from '@/kit/icons';
import { useIsDarkTheme } from '@/ui/theme';
import { LettrixEditorColorPopoverContent } from './color-popover-content';
import { LettrixEditorToolbarButtonControl } from './controls';
import { WHITE } from './editor-color-palette';
import { messages } from './messages';
import styles from './toolbar.module.css';
import { LettrixEditorToolbarPopover, usePopoverShown } from './toolbar-popover';

interface ColorControlProps {
  currentColor: string | undefined;
  isActive: boolean;
  /** Without a colour to take it away. */
  onClick: (color?: string) => void;
  tooltip: string;
}

interface PaletteControlProps extends ColorControlProps {
  name: 'color' | 'highlight';
  icon: ReactNode;
  resetButtonText: string;
}

function PaletteControl({
  name,
  icon,
  resetButtonText,
  currentColor,
  isActive,
  onClick,
  tooltip,
}: PaletteControlProps) {
  const { shown, setShown, toggle, close } = usePopoverShown();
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
          resetButtonIcon={<Icon24Declined width={20} height={20} />}
          resetButtonText={resetButtonText}
          testId={`${name}-popover`}
        />
      }
    />
  );
}

export function LettrixEditorToolbarButtonControlColor(props: ColorControlProps) {
  const { isDarkTheme } = useIsDarkTheme();
  const isUnseen = props.currentColor === WHITE && !isDarkTheme;
  const icon = (
    <Icon24TextColor
      width={20}
      height={20}
      className={isUnseen ? styles.outlined : undefined}
      style={{ color: props.currentColor }}
    />
  );
  return (
    <PaletteControl
      {...props}
      name="color"
      icon={icon}
      resetButtonText={formatMessage(messages.resetColor)}
    />
  );
}

export function LettrixEditorToolbarButtonControlHighlight(props: ColorControlProps) {
  const icon = <Icon24Highlight width={20} height={20} />;
  return (
    <PaletteControl
      {...props}
      name="highlight"
      icon={icon}
      resetButtonText={formatMessage(messages.resetHighlight)}
    />
  );
}
