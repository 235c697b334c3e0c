import type { MouseEventHandler } from 'react';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import './popout-wrapper.css';

export interface PopoutWrapperProps extends KitElementProps {
  alignY?: 'top' | 'center' | 'bottom';
  alignX?: 'left' | 'center' | 'right';
  closing?: boolean;
  noBackground?: boolean;
  fixed?: boolean;
  /** A click beside the content. */
  onClick?: MouseEventHandler<HTMLElement>;
}

/** The layer over the page in which sheets and dialogs stand. */
export function PopoutWrapper({
  alignY = 'center',
  alignX = 'center',
  closing = false,
  noBackground = false,
  fixed = true,
  onClick,
  children,
  ...rest
}: PopoutWrapperProps) {
  return (
    <KitElement
      {...rest}
      baseClassName={classNames(
        'kestoPopoutWrapper',
        `kestoPopoutWrapper--alignY-${alignY}`,
        `kestoPopoutWrapper--alignX-${alignX}`,
        closing ? 'kestoPopoutWrapper--closing' : 'kestoPopoutWrapper--opened',
        fixed && 'kestoPopoutWrapper--fixed',
        !noBackground && 'kestoPopoutWrapper--masked',
      )}
    >
      <div className="kestoPopoutWrapper__container">
        {/* biome-ignore lint/a11y: a tap beside the content is a shortcut; the keyboard has Escape. */}
        <div className="kestoPopoutWrapper__overlay" onClick={onClick} />
        <div className="kestoPopoutWrapper__content">{children}</div>
      </div>
    </KitElement>
  );
}
