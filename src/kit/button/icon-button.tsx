/*
 * Draws a button that holds an icon, with a hidden text for screen readers when `label` is given;
 * with `href` the choice of element is left to `Tappable`.
 */
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { isRenderable } from '../element/is-renderable';
import { useKitPlatform } from '../platform/kit-config';
import { Tappable, type TappableProps } from '../tappable/tappable';
import { VisuallyHidden } from '../typography/visually-hidden';
import './icon-button.css';

export interface IconButtonProps extends TappableProps {
  /** What a screen reader says in place of the icon. */
  label?: string;
}

export function IconButton({ label, className, children, ...rest }: IconButtonProps) {
  const platform = useKitPlatform();
  // The press effect and the element are defaults that `rest` can replace. The size class appears
  // for a compact or unknown size, as `useSizeClass` treats regular as the usual one.
  return (
    <Tappable
      activeEffectDelay={200}
      activeMode="background"
      Component={rest.href ? undefined : 'button'}
      {...rest}
      className={classNames(
        'kestoIconButton',
        useSizeClass('kestoIconButton'),
        platform === 'ios' && 'kestoIconButton--ios',
        className,
      )}
    >
      {isRenderable(label) && <VisuallyHidden>{label}</VisuallyHidden>}
      {children}
    </Tappable>
  );
}
