/*
 * Draws a kit button with a fixed look and an optional headline. Callers may change the size,
 * since their props are spread after it, but not the mode or hover, which come later.
 */
import type { ReactNode, Ref } from 'react';
import { Button, type ButtonProps, classNames, getFloatingLetters, Headline } from '@/kit';
import styles from './scroll-button.module.css';

export const ScrollButtonStyles = styles;

/**
 * `onClick` is left out because the button sets it itself, from `onHandleClick`.
 */
export interface ScrollButtonProps extends Omit<ButtonProps, 'title' | 'onClick'> {
  title?: ReactNode;
  onHandleClick: () => void;
  ref?: Ref<HTMLElement>;
}

/** A button that floats above a scrolling page. */
export function ScrollButton({ title, onHandleClick, className, ref, ...rest }: ScrollButtonProps) {
  return (
    <Button
      size="l"
      {...rest}
      getRootRef={ref}
      mode="tertiary"
      hasHover={false}
      className={classNames(styles.scrollButton, className)}
      onClick={onHandleClick}
    >
      {title && (
        <Headline level="1" weight="1">
          <span style={getFloatingLetters()}>{title}</span>
        </Headline>
      )}
    </Button>
  );
}
