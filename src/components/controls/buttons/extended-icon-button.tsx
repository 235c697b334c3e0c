/*
 * Draws an icon as a button or, with iconOnly, as a span with the role of an image, and wraps it
 * in a popover when there is content for one. Both forms share the same name, pointer handlers and
 * test id. The pointer handlers set the state that shows and hides the popover.
 */
import { type ReactNode, type Ref, useState } from 'react';
import { isString } from '@/foundation/guards';
import {
  Button,
  type ButtonProps,
  classNames,
  Footnote,
  KitElement,
  type Placement,
  Popover,
  type UsePortal,
} from '@/kit';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './extended-icon-button.module.css';

export interface ExtendedIconButtonProps extends ButtonProps {
  ref?: Ref<HTMLElement>;
  icon: ReactNode;
  /** The icon alone, with nothing to press. */
  iconOnly?: boolean;
  /** For a chip, whose height leaves no room for a full button. */
  isSmall?: boolean;
  dataTestId?: string;
  /** Shown while the pointer is over the button. A text is also the button's name. */
  popoverContent?: ReactNode;
  popoverPortal?: UsePortal;
  popoverPlacement?: Placement;
  popoverOffsetByMainAxis?: number;
  popoverOffsetByCrossAxis?: number;
  popoverZIndex?: number | string;
  /**
   * Applies to a text popover only; other content is shown as given and has to carry its own test
   * id.
   */
  popoverTestId?: string;
  popoverClassName?: string;
}

export function ExtendedIconButton({
  ref,
  icon,
  iconOnly,
  isSmall,
  dataTestId,
  popoverContent,
  popoverPortal,
  popoverPlacement = 'top',
  popoverOffsetByMainAxis,
  popoverOffsetByCrossAxis,
  popoverZIndex,
  popoverTestId,
  popoverClassName,
  className,
  tabIndex,
  ...rest
}: ExtendedIconButtonProps) {
  const [isCaptionShown, setIsCaptionShown] = useState(false);
  // The caller's aria-label wins over the popover's text. Content that is not a text gives no
  // name, so such a button needs an aria-label from the caller.
  const common = {
    tabIndex,
    'aria-label': rest['aria-label'] ?? (isString(popoverContent) ? popoverContent : undefined),
    // On the button, rest is spread after these props, so a caller's own onPointerOver or
    // onPointerLeave replaces the handler here and the popover stops following it.
    onPointerOver: () => setIsCaptionShown(true),
    onPointerLeave: () => setIsCaptionShown(false),
    ...getTestIdProps(dataTestId),
  };
  const box = isSmall ? styles.small : styles.square;
  const drawing = <span className={styles.icon}>{icon}</span>;
  // The span does not receive rest, so onClick and other button props have no effect with
  // iconOnly.
  const button = iconOnly ? (
    <KitElement
      Component="span"
      role="img"
      {...common}
      getRootRef={ref}
      className={classNames(box, styles.plain, className)}
    >
      {drawing}
    </KitElement>
  ) : (
    <Button
      appearance="neutral"
      mode="link"
      before={drawing}
      getRootRef={ref}
      className={classNames(box, className)}
      {...common}
      {...rest}
    />
  );
  // An empty text counts as no content too, so no empty popover appears.
  if (!popoverContent) return button;

  return (
    <Popover
      trigger="hover"
      shown={isCaptionShown}
      placement={popoverPlacement}
      hideWhenReferenceHidden
      offsetByMainAxis={popoverOffsetByMainAxis}
      offsetByCrossAxis={popoverOffsetByCrossAxis}
      zIndex={popoverZIndex}
      usePortal={popoverPortal}
      className={popoverClassName}
      content={
        isString(popoverContent) ? (
          <Footnote Component="div" className={styles.caption} {...getTestIdProps(popoverTestId)}>
            {popoverContent}
          </Footnote>
        ) : (
          popoverContent
        )
      }
    >
      {button}
    </Popover>
  );
}
