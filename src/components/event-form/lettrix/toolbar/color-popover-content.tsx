/*
 * Shows the palette as a set of swatches with a reset button under them. It keeps no state: the
 * current colour comes in from outside, and a click goes out through one callback, with a colour
 * from a swatch and without one from the reset button.
 */
import { Button, Tappable } from '@/kit';
import { Icon16Done, Icon24Declined } from '@/kit/icons';
import { getTestDataProps, getTestIdProps } from '@/ui/test-attributes';
import { EDITOR_COLOR_PALETTE } from './editor-color-palette';
import styles from './toolbar.module.css';

interface SwatchProps {
  color: string;
  /** Of the check mark. */
  activeColor: string;
  isActive: boolean;
  onClick: (color: string) => void;
}

/**
 * The colour's own text is also the label read aloud, as the button holds no words.
 */
function ColorPaletteContainer({ color, activeColor, isActive, onClick }: SwatchProps) {
  return (
    <Tappable
      Component="button"
      aria-label={color}
      aria-pressed={isActive}
      className={styles.swatch}
      onClick={() => onClick(color)}
      {...getTestIdProps('color-palette-item')}
      {...getTestDataProps({ 'data-test-color': color, 'data-test-active': isActive })}
    >
      <span className={styles.fill} style={{ backgroundColor: color }} />
      {isActive && <Icon16Done className={styles.swatchCheck} style={{ color: activeColor }} />}
    </Tappable>
  );
}

interface ColorPopoverContentProps {
  currentColor: string | undefined;
  /** Without a colour for the reset button. */
  onColorClick: (color?: string) => void;
  resetButtonText: string;
  testId: string;
}

/**
 * A swatch is marked only when its text equals the current colour exactly, so "rgb(0,0,0)" without
 * blanks marks none. The reset button wraps the callback in a function of its own, or the click
 * event would arrive as the colour.
 */
export function LettrixEditorColorPopoverContent({
  currentColor,
  onColorClick,
  resetButtonText,
  testId,
}: ColorPopoverContentProps) {
  return (
    <div className={styles.colors} {...getTestIdProps(testId)}>
      <div className={styles.palette} {...getTestIdProps('color-palette')}>
        {EDITOR_COLOR_PALETTE.map((entry) => (
          <ColorPaletteContainer
            key={entry.color}
            {...entry}
            isActive={entry.color === currentColor}
            onClick={onColorClick}
          />
        ))}
      </div>
      <Button
        size="l"
        appearance="neutral"
        mode="tertiary"
        before={<Icon24Declined width={20} height={20} />}
        onClick={() => onColorClick()}
        {...getTestIdProps('color-palette-reset-button')}
      >
        {resetButtonText}
      </Button>
    </div>
  );
}
