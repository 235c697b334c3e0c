/*
 * Draws the palette of event colours as a grid of toggle buttons, with an optional button below it
 * for the default colour. It keeps no state: the caller passes the active tokens in, and each
 * press is reported through handleClickOnColor. Theme classes sit on the container and the token
 * class on each swatch, which together give a swatch its paint.
 */
import type { MouseEvent } from 'react';
import { EVENT_COLOR_SOLID_TOKENS_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { classNames, x3, x4 } from '@/kit';
import { Icon16Done } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { useEventColorClasses } from '../event-color-classes';
import { EVENT_COLOR_TOKENS, getEventColorTokenClass } from '../event-color-tokens';
import styles from './event-color-select-overlay.module.css';
import { messages } from './messages';

export interface EventColorSelectOverlayProps {
  /** The token is empty for the default colour. */
  handleClickOnColor?: (event: MouseEvent<HTMLElement>, token: string, isActive?: boolean) => void;
  withDefaultColor?: boolean;
  /**
   * In pixels, like cellSize; both enter the computed width of the palette.
   */
  gap?: number;
  columns?: number;
  cellSize?: number;
  /**
   * Tokens drawn as pressed; there may be several.
   */
  activeCells?: readonly string[];
  className?: string;
}

export function EventColorSelectOverlay({
  handleClickOnColor,
  withDefaultColor = false,
  gap = 8,
  columns = EVENT_COLOR_SOLID_TOKENS_ENABLED ? 6 : 5,
  cellSize = 32,
  activeCells = [],
  className,
}: EventColorSelectOverlayProps) {
  const classes = useEventColorClasses();
  // Each swatch carries half the gap on every side, so a cell is 32 + 8 = 40 px wide by default.
  const margin = gap / 2;
  // The outer swatches bring their own margin, which is taken off the padding so that the colours
  // start x3 from the edge. A gap above twice x3 would make this negative, which CSS does not
  // accept as padding.
  const sidePadding = x3 - margin;

  return (
    <div
      className={classNames(
        classes.activeOpacityCSSClass,
        classes.gradientsCSSClass,
        classes.colorsCSSClass,
        classes.borderCSSClass,
        styles.palette,
        className,
      )}
      style={{
        width: (cellSize + gap) * columns + 2 * sidePadding,
        padding: `${x4 - margin}px ${sidePadding}px`,
      }}
      {...getTestIdProps('event-color-context-menu')}
    >
      {[...EVENT_COLOR_TOKENS].map((token, index) => {
        // The press passes on the negated value, that is, the state the person asks for. The label
        // counts positions and not token numbers: with the solid colours on, G21 follows G18 and
        // is read out as number 19.
        const isActive = activeCells.includes(token);
        return (
          <button
            key={token}
            type="button"
            className={classNames(styles.swatch, getEventColorTokenClass(token), classes.brighterCSSClass)}
            style={{ width: cellSize, height: cellSize, margin }}
            aria-label={formatMessage(messages.swatch, { number: index + 1 })}
            aria-pressed={isActive}
            onClick={(event) => handleClickOnColor?.(event, token, !isActive)}
            {...getTestIdProps(`event-color-button-${token}`)}
          >
            {isActive && <Icon16Done />}
          </button>
        );
      })}
      {withDefaultColor && (
        <>
          <hr className={styles.divider} />
          <button
            type="button"
            className={styles.defaultColor}
            onClick={(event) => handleClickOnColor?.(event, '')}
            {...getTestIdProps('event-default-color-button')}
          >
            <span className={styles.sample} />
            {formatMessage(messages.defaultColor)}
          </button>
        </>
      )}
    </div>
  );
}
