import type { AlertProps } from '@/kit';
import type { AnyModalId } from './modal-ids';

/** Any dialog may be opened with these. */
export interface ModalCallbacks {
  /** Also when the stack comes back to the dialog. */
  onShow?: () => void;
  /** The user has dismissed it. */
  onClose?: () => void;
}

/**
 * What each dialog is opened with, by the value of its id. A dialog's own file adds its line:
 * `declare module '@/ui/modals' { interface ModalPropsById { show_again_popup: ShowAgainProps } }`.
 * @public
 */
export interface ModalPropsById {
  KESTO_ALERT: Pick<AlertProps, 'header' | 'text' | 'actions'>;
  edit_calendar_popup: { uid: string };
}

export type ModalProps<Id extends AnyModalId> = ModalCallbacks &
  (Id extends keyof ModalPropsById ? ModalPropsById[Id] : unknown);
