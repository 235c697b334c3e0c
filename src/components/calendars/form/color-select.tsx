/*
 * Shows a palette as a row of swatches, each with a radio input of its own. The picked index lives
 * here: a pick moves the mark and hands the colour to onPick. The starting index is read at
 * mounting only, so a later change of that prop does not move the mark.
 */
import { useId, useLayoutEffect, useRef, useState } from 'react';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { Icon16Done } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './calendar-form.module.css';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { CALENDAR_FORM_TEST_IDS } from './test-ids';

interface ColorSelectProps {
  colors: readonly string[];
  /** -1 for a colour of another palette: no swatch is active then. */
  initialActiveIndex: number;
  /**
   * Adds a class and nothing more; the active swatch is centred at mounting either way.
   */
  isScrollable: boolean;
  size: 'large' | 'small';
  onPick: (color: string) => void;
}

export function ColorSelect({ colors, initialActiveIndex, isScrollable, size, onPick }: ColorSelectProps) {
  // An index, not a colour: with one colour twice in the palette, comparing colours would mark two
  // swatches.
  const [activeIndex, setActiveIndex] = useState(initialActiveIndex);
  const row = useRef<HTMLDivElement>(null);
  // Radios with one name in a form exclude each other, so two palettes need different names.
  const groupName = useId();

  // The calendar's colour may lie far beyond the screen's edge.
  useLayoutEffect(() => {
    // Finds nothing at -1, and the row stays put. Other swatches get undefined, not false, since
    // data-selected="false" would match too. A swatch 40 wide at 600 in a row 300 wide gives 600 -
    // (300 - 40) / 2 = 470; a negative result is clamped to 0 by the browser.
    const active = row.current?.querySelector<HTMLElement>('[data-selected]');
    if (row.current && active)
      row.current.scrollLeft = active.offsetLeft - (row.current.clientWidth - active.offsetWidth) / 2;
  }, []);

  // Stands after the hooks, which must run in the same order on every render.
  if (colors.length === 0) return null;
  return (
    <div
      ref={row}
      role="radiogroup"
      aria-label={formatMessage(messages.color)}
      className={classNames(styles.swatches, isScrollable && styles.scrolling)}
    >
      {colors.map((color, index) => (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: the palette is fixed, and has one colour twice.
          key={index}
          className={classNames(styles.swatch, size === 'large' && styles.large)}
          style={{ backgroundColor: color }}
          data-selected={index === activeIndex || undefined}
          {...getTestIdProps(`${CALENDAR_FORM_TEST_IDS.COLOR}:${color}`)}
        >
          {index === activeIndex && <Icon16Done />}
          <input
            type="radio"
            name={groupName}
            className={styles.swatchInput}
            aria-label={formatMessage(messages.colorNumber, { number: index + 1 })}
            checked={index === activeIndex}
            onChange={() => {
              // A radio fires change only on becoming checked, so clicking the active swatch again
              // reports nothing.
              setActiveIndex(index);
              onPick(color);
            }}
          />
        </span>
      ))}
    </div>
  );
}
