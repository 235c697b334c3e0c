/*
 * Wraps its children in a `KitElement` with the group role and turns direction, gap and stretching
 * into class names.
 */
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './button-group.css';

export interface ButtonGroupProps extends KitElementProps {
  mode?: 'horizontal' | 'vertical';
  gap?: 'none' | 's' | 'm';
  /** The full width, in equal shares. */
  stretched?: boolean;
}

export function ButtonGroup({
  mode = 'horizontal',
  gap = 'm',
  stretched = false,
  ...rest
}: ButtonGroupProps) {
  // `role` stands before the spread, so a caller can replace it; `baseClassName` stands after it
  // and can't be replaced.
  return (
    <KitElement
      role="group"
      {...rest}
      baseClassName={classNames(
        'kestoButtonGroup',
        `kestoButtonGroup--mode-${mode}`,
        `kestoButtonGroup--gap-${gap}`,
        stretched && 'kestoButtonGroup--stretched',
      )}
    />
  );
}
