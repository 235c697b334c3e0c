import { IconButton, type IconButtonProps } from '../button/icon-button';
import { classNames } from '../element/class-names';
import { KitElement, type KitElementProps } from '../element/kit-element';
import { Icon24Cancel } from '../icons/icons.generated';
import { ModalFrame, type ModalFrameProps } from './modal-frame';
import './modals.css';

/** A round button over the corner of a dialog. */
export function ModalDismissButton({ className, ...rest }: IconButtonProps) {
  return (
    <IconButton label="Закрыть" {...rest} className={classNames('kestoModalDismissButton', className)}>
      <Icon24Cancel />
    </IconButton>
  );
}

/** Holds a dialog's last buttons in sight, however long the text over them. */
export function ModalFoot(props: KitElementProps) {
  return <KitElement {...props} baseClassName="kestoModalFoot" />;
}

export interface ModalCardProps extends ModalFrameProps {
  dismissButtonMode?: 'inside' | 'none';
}

/** A dialog as high as its content. */
export function ModalCard({ dismissButtonMode = 'inside', ...rest }: ModalCardProps) {
  return (
    <ModalFrame
      {...rest}
      block="kestoModalCard"
      renderDismissButton={
        dismissButtonMode === 'inside' ? (close) => <ModalDismissButton onClick={close} /> : undefined
      }
    />
  );
}

export interface ModalPageProps extends ModalFrameProps {
  /** The share of the screen's height that it takes, in percent. */
  settlingHeight?: number;
  hideCloseButton?: boolean;
}

/** A dialog that is a screen of its own. */
export function ModalPage({ settlingHeight, hideCloseButton = false, style, ...rest }: ModalPageProps) {
  return (
    <ModalFrame
      {...rest}
      block="kestoModalPage"
      style={settlingHeight ? { height: `${settlingHeight}%`, ...style } : style}
      renderDismissButton={hideCloseButton ? undefined : (close) => <ModalDismissButton onClick={close} />}
    />
  );
}
