import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './visually-hidden.css';

/** Read aloud, not shown: the label of an icon, or the real input under a drawn one. */
export function VisuallyHidden({ Component = 'span', baseClassName, ...rest }: KitElementProps) {
  return (
    <KitElement
      {...rest}
      Component={Component}
      baseClassName={classNames(
        'kestoVisuallyHidden',
        Component === 'input' && 'kestoVisuallyHidden--focusable-input',
        baseClassName,
      )}
    />
  );
}
