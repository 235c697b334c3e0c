/*
 * Draws a button that tells its choice by a class and by aria-pressed. It keeps no state: a tap
 * changes the look only once the owner passes a new value for the selection.
 */
import type { ReactNode } from 'react';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { Icon16Cancel } from '../icons/icons.generated';
import { Tappable, type TappableProps } from '../tappable/tappable';
import { Subhead } from '../typography/typography';
import './chip.css';

export interface ChipProps extends TappableProps {
  before?: ReactNode;
  selected?: boolean;
  /** A cross while it is selected: the next tap takes the choice back. */
  hasCloseMark?: boolean;
}

export function Chip({
  before,
  selected = false,
  hasCloseMark = false,
  className,
  children,
  ...rest
}: ChipProps) {
  // Tag and aria-pressed stand before the spread, so a caller can replace them. The cross has no
  // handler of its own; a tap on it counts as one on the chip.
  return (
    <Tappable
      Component="button"
      aria-pressed={selected}
      {...rest}
      className={classNames('kestoChip', selected && 'kestoChip--selected', className)}
    >
      {isRenderable(before) && <span className="kestoChip__before">{before}</span>}
      <Subhead weight="2">{children}</Subhead>
      {selected && hasCloseMark && <Icon16Cancel className="kestoChip__close" />}
    </Tappable>
  );
}
