import {
  Children,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useMemo,
  useRef,
  useState,
} from 'react';
import { useScrollLockWhile } from '../app-root/scroll-context';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { useLayoutEffectWhenDom } from '../platform/dom';
import { ModalContext } from './modal-context';
import './modal.css';

export interface ModalRootProps extends KitElementProps {
  /** The id of the dialog to show. */
  activeModal: string | null;
  /** For dialogs without a handler of their own. */
  onClose?: () => void;
}

/** Shows the one of its children that has the active id, and lets it go out before it is gone. */
export function ModalRoot({ activeModal, onClose, children, ...rest }: ModalRootProps) {
  const [drawnModal, setDrawnModal] = useState(activeModal);
  if (activeModal !== null && activeModal !== drawnModal) setDrawnModal(activeModal);
  const isClosing = activeModal === null;
  const requestClose = useRef<() => void>(undefined);
  const context = useMemo(() => ({ isClosing, onClose, requestClose }), [isClosing, onClose]);

  const modal = drawnModal === null ? undefined : findModal(children, drawnModal);
  const overlay = useRef<HTMLDivElement>(null);
  const isDrawn = modal !== undefined;
  useScrollLockWhile(isDrawn && !isClosing);
  useLayoutEffectWhenDom(() => {
    // Without a style sheet there is no animation whose end could be waited for.
    if (isClosing && isDrawn && !isAnimated(overlay.current)) setDrawnModal(null);
  }, [isClosing, isDrawn]);

  if (!modal) return null;
  return (
    <ModalContext.Provider value={context}>
      <KitElement
        {...rest}
        baseClassName={classNames('kestoModalRoot', isClosing && 'kestoModalRoot--closing')}
      >
        {/* biome-ignore lint/a11y: a tap beside the dialog is a shortcut; the keyboard has Escape. */}
        <div
          ref={overlay}
          className="kestoModalRoot__overlay"
          onClick={() => requestClose.current?.()}
          onAnimationEnd={() => isClosing && setDrawnModal(null)}
        />
        {modal}
      </KitElement>
    </ModalContext.Provider>
  );
}

function findModal(children: ReactNode, id: string): ReactElement | undefined {
  return Children.toArray(children).find(
    (child): child is ReactElement<{ id?: string }> =>
      isValidElement<{ id?: string }>(child) && child.props.id === id,
  );
}

function isAnimated(element: HTMLElement | null): boolean {
  const name = element && getComputedStyle(element).animationName;
  return Boolean(name) && name !== 'none';
}
