export { CONFIRM_POPUP_TEST_IDS } from './confirm-popup-test-ids';
export { saveChangesConfirmTexts } from './messages';
export { AlertModalId, type AnyModalId, CalendarModalId, ModalId } from './modal-ids';
export { type ModalManager, ModalManagerContext, type ShowModal, useModalManager } from './modal-manager';
export type { ModalCallbacks, ModalProps, ModalPropsById } from './modal-props';
export {
  type ConfirmationOptions,
  type ConfirmationRequest,
  useConfirmationPopup,
} from './use-confirmation-popup';
export { useOpenCalendarEdit } from './use-open-calendar-edit';
