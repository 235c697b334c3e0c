/*
 * Shows an `alertdialog` with a header, a text and a row of actions. `Alert` looks for a modal
 * context above it and brings its own `ModalRoot` when there is none. `AlertFrame` gives each
 * action an `onClick` that goes through `run`, then hands it to `renderAction`. Unless an action
 * opts out, answering ends in the caller's `onClose`, as dismissing does.
 */
import { Fragment, type ReactNode, useContext, useId } from 'react';
import { Button } from '../button/button';
import { ButtonGroup } from '../button/button-group';
import { isRenderable } from '../element/is-renderable';
import { Paragraph, Title } from '../typography/typography';
import { ModalContext } from './modal-context';
import { ModalFrame, type ModalFrameProps } from './modal-frame';
import { ModalRoot } from './modal-root';
import { ModalDismissButton, ModalFoot } from './modals';
import './alert.css';

export interface AlertAction {
  title: ReactNode;
  mode?: 'default' | 'destructive' | 'cancel';
  /** Something is lost for good. For renderers that draw a destructive action like any other. */
  isIrreversible?: boolean;
  /** The action closes the alert itself, or leaves it open. */
  autoCloseDisabled?: boolean;
  action?: () => void;
}

export interface AlertActionProps extends AlertAction {
  /**
   * A custom renderer has to wire this to its control: calling `action` directly would skip the
   * closing and the guard against a second tap.
   */
  onClick: () => void;
}

export interface AlertProps extends Omit<ModalFrameProps, 'id' | 'onClose'> {
  id?: string;
  header?: ReactNode;
  text?: ReactNode;
  actions?: AlertAction[];
  onClose: () => void;
  renderAction?: (props: AlertActionProps) => ReactNode;
  /**
   * `none` only drops the button: Escape, a tap beside and a swipe down still close the alert
   * unless `preventClose` is set.
   */
  dismissButtonMode?: 'inside' | 'none';
  dismissLabel?: string;
  dismissButtonTestId?: string;
}

/** A question that has to be answered first. */
export function Alert({ id = 'alert', ...rest }: AlertProps) {
  const root = useContext(ModalContext);
  const alert = <AlertFrame {...rest} id={id} />;
  // The root and the frame get the same id, since the root shows the dialog whose id is active.
  return root ? alert : <ModalRoot activeModal={id}>{alert}</ModalRoot>;
}

function AlertFrame({
  id,
  header,
  text,
  actions = [],
  onClose,
  renderAction = renderDefaultAction,
  dismissButtonMode = 'inside',
  dismissLabel = 'закрыть',
  dismissButtonTestId,
  className,
  children,
  ...rest
}: AlertProps & { id: string }) {
  // Generated, because alerts share the default id `alert` and could not tell their texts apart by
  // it.
  const textId = useId();
  const isClosing = useContext(ModalContext)?.isClosing;
  const run = ({ action, autoCloseDisabled }: AlertAction) => {
    // A second tap on an alert that is on its way out must not do it all again.
    if (isClosing) return;
    // The action goes first: if it throws, `onClose` is not reached.
    action?.();
    if (!autoCloseDisabled) onClose();
  };

  return (
    <ModalFrame
      aria-describedby={isRenderable(text) ? textId : undefined}
      {...rest}
      id={id}
      role="alertdialog"
      block="kestoModalCard kestoAlert"
      className={className}
      onClose={onClose}
      renderDismissButton={
        dismissButtonMode === 'inside'
          ? (dismiss) => (
              <ModalDismissButton label={dismissLabel} data-testid={dismissButtonTestId} onClick={dismiss} />
            )
          : undefined
      }
    >
      {isRenderable(header) && (
        <Title level="1" Component="h2" className="kestoAlert__title">
          {header}
        </Title>
      )}
      {isRenderable(text) && (
        <Paragraph id={textId} className="kestoAlert__text">
          {text}
        </Paragraph>
      )}
      {children}
      <ModalFoot className="kestoAlert__actions">
        <ButtonGroup
          stretched
          className={actions.some(({ isIrreversible }) => isIrreversible) ? 'kestoAlert__warned' : undefined}
        >
          {actions.map((action, index) => (
            <Fragment key={index}>{renderAction({ ...action, onClick: () => run(action) })}</Fragment>
          ))}
        </ButtonGroup>
      </ModalFoot>
    </ModalFrame>
  );
}

/**
 * Together with the button's mode, a destructive action comes out primary and negative, a cancel
 * secondary and neutral.
 */
const ACTION_APPEARANCES = { default: 'accent', destructive: 'negative', cancel: 'neutral' } as const;

/**
 * An action without a mode arrives with undefined and counts as `default`: primary in the accent
 * colour.
 */
const renderDefaultAction = ({ title, mode = 'default', onClick }: AlertActionProps) => (
  <Button
    size="l"
    mode={mode === 'cancel' ? 'secondary' : 'primary'}
    appearance={ACTION_APPEARANCES[mode]}
    onClick={onClick}
  >
    {title}
  </Button>
);
