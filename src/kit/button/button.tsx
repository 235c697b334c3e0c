/*
 * Draws a button, or a link when `href` is given, on top of `Tappable`. The properties for its
 * look become class names, and the content is a row of up to three parts: before, text and after.
 * It keeps no state of its own.
 */
import type { ReactNode } from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { doNothing } from '../element/do-nothing';
import { isRenderable } from '../element/is-renderable';
import { Spinner } from '../icons/spinner';
import { useKitPlatform } from '../platform/kit-config';
import { Tappable, type TappableProps } from '../tappable/tappable';
import './button.css';

export interface ButtonProps extends Omit<TappableProps, 'children'> {
  size?: 's' | 'm' | 'l';
  mode?: 'primary' | 'secondary' | 'tertiary' | 'outline' | 'link';
  appearance?: 'accent' | 'positive' | 'negative' | 'neutral' | 'overlay' | 'accent-invariable';
  align?: 'left' | 'center' | 'right';
  stretched?: boolean;
  before?: ReactNode;
  after?: ReactNode;
  children?: ReactNode;
  /**
   * The click handler is withheld and a spinner is added, while the content stays in place. This
   * does not set `disabled`.
   */
  loading?: boolean;
  /** The text says why the button is disabled, and has to be read. */
  saysWhy?: boolean;
  /**
   * Reaches only the spinner, so it has no effect without `loading`.
   */
  disableSpinnerAnimation?: boolean;
  rounded?: boolean;
}

export function Button({
  size = 's',
  mode = 'primary',
  appearance = 'accent',
  align = 'center',
  stretched = false,
  before,
  after,
  children,
  loading,
  saysWhy,
  disableSpinnerAnimation,
  rounded,
  onClick = doNothing,
  className,
  ...rest
}: ButtonProps) {
  const platform = useKitPlatform();
  // The markup and the class names share these three answers, so a part that draws nothing leaves
  // no empty span and doesn't count as an icon.
  const hasText = isRenderable(children);
  const hasBefore = isRenderable(before);
  const hasAfter = isRenderable(after);

  // Properties before the spread are defaults that a caller can replace; `onClick` and `className`
  // after it are not. The size class is left out for 'compact', so a regular or unknown size gets
  // one. An icon on one side without text gives `--singleIcon`, unless stretched; icons on both
  // sides give only `--with-icon`.
  return (
    <Tappable
      hoverMode="kestoButton--hover"
      activeMode="kestoButton--active"
      Component={rest.href ? undefined : 'button'}
      focusVisibleMode="outside"
      {...rest}
      onClick={loading ? undefined : onClick}
      className={classNames(
        className,
        'kestoButton',
        `kestoButton--size-${size}`,
        `kestoButton--mode-${mode}`,
        `kestoButton--appearance-${appearance}`,
        `kestoButton--align-${align}`,
        useSizeClass('kestoButton', 'compact'),
        platform === 'ios' && 'kestoButton--ios',
        stretched && 'kestoButton--stretched',
        (hasBefore || hasAfter) && 'kestoButton--with-icon',
        !hasText && hasBefore !== hasAfter && !stretched && 'kestoButton--singleIcon',
        loading && 'kestoButton--loading',
        rounded && 'kestoButton--rounded',
        saysWhy && 'kestoButton--saysWhy',
      )}
    >
      {loading && (
        <Spinner size="small" className="kestoButton__spinner" disableAnimation={disableSpinnerAnimation} />
      )}
      <span className="kestoButton__in">
        {hasBefore && (
          <span className="kestoButton__before" role="presentation">
            {before}
          </span>
        )}
        {hasText && <span className="kestoButton__content">{children}</span>}
        {hasAfter && (
          <span className="kestoButton__after" role="presentation">
            {after}
          </span>
        )}
      </span>
    </Tappable>
  );
}
