/*
 * Draws an `hr` inside a `KitElement` that carries the padded class unless `wide` is set, so the
 * inset line is the default.
 */
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './separator.css';

export interface SeparatorProps extends KitElementProps {
  /** From edge to edge. */
  wide?: boolean;
}

export function Separator({ wide = false, ...rest }: SeparatorProps) {
  return (
    <KitElement {...rest} baseClassName={classNames('kestoSeparator', !wide && 'kestoSeparator--padded')}>
      <hr className="kestoSeparator__in" />
    </KitElement>
  );
}
