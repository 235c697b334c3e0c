import { type ReactNode, useContext, useId, useRef } from 'react';
import { classNames } from '../element/class-names';
import { useCombinedRef } from '../element/use-combined-ref';
import { FocusTrapArea, type FocusTrapAreaProps } from '../layout/focus-trap-area';
import { findFocusableElements } from '../layout/focusable-elements';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { useLatestCallback } from '../tappable/use-latest-callback';
import { ModalContext } from './modal-context';
import { useSwipeDown } from './use-swipe-down';
import './modal.css';

export interface ModalFrameProps extends Omit<FocusTrapAreaProps, 'id' | 'disabled' | 'mount'> {
  /** The root shows the dialog whose id is active. */
  id: string;
  onClose?: () => void;
  /** Width in pixels, where the screen is wide enough. */
  size?: number;
  /** Closes by its own buttons only. */
  preventClose?: boolean;
  noInnerPadding?: boolean;
}

interface OwnProps {
  block: string;
  renderDismissButton?: (close: () => void) => ReactNode;
}

/** What a card and a page have in common: they hold the keyboard and go by Escape, a tap beside and a swipe down. */
export function ModalFrame({
  block,
  renderDismissButton,
  id: _id,
  onClose,
  size,
  preventClose = false,
  noInnerPadding = false,
  getRootRef,
  className,
  style,
  children,
  ...rest
}: ModalFrameProps & OwnProps) {
  const root = useContext(ModalContext);
  const frame = useRef<HTMLElement>(null);
  const frameRef = useCombinedRef(frame, getRootRef);
  const close = useLatestCallback(() => {
    if (!root?.isClosing) (onClose ?? root?.onClose)?.();
  });
  const dismiss = preventClose ? undefined : close;

  useLayoutEffectWhenDom(() => {
    if (root) root.requestClose.current = dismiss;
  });
  useSwipeDown(frame, dismiss);
  const content = useRef<HTMLDivElement>(null);
  useKeyboardScrolling(content);
  useNameFromTitle(frame, Boolean(rest['aria-label'] || rest['aria-labelledby']));

  return (
    <FocusTrapArea
      role="dialog"
      aria-modal
      {...rest}
      getRootRef={frameRef}
      mount={!root?.isClosing}
      onClose={dismiss}
      style={{ ...(size && { maxWidth: size }), ...style }}
      className={classNames(
        'kestoModalFrame',
        block,
        noInnerPadding && 'kestoModalFrame--noInnerPadding',
        className,
      )}
    >
      {renderDismissButton?.(close)}
      <div ref={content} className="kestoModalFrame__content">
        {children}
      </div>
    </FocusTrapArea>
  );
}

/** A long text without a single button in it must be within reach of the keyboard all the same. */
function useKeyboardScrolling(content: { current: HTMLElement | null }): void {
  useLayoutEffectWhenDom(() => {
    const element = content.current;
    if (!element) return;
    const isStuck =
      element.scrollHeight > element.clientHeight && findFocusableElements(element)[0] === element;
    if (isStuck) element.tabIndex = 0;
  });
}

/** A dialog is called what its title says. */
function useNameFromTitle(frame: { current: HTMLElement | null }, hasName: boolean): void {
  const titleId = useId();
  useLayoutEffectWhenDom(() => {
    if (hasName) return;
    const title = frame.current?.querySelector('h1, h2, h3, [role="heading"], [class*="kestoTitle"]');
    if (!title) return;
    title.id ||= titleId;
    frame.current?.setAttribute('aria-labelledby', title.id);
  });
}
