export { CONFIRM_POPUP_TEST_IDS } from './confirm-popup-test-ids';
export { leavings } from './leavings';
export { AlertModalId, type AnyModalId, CalendarModalId, ModalId } from './modal-ids';
export { type ModalManager, ModalManagerContext, useModalManager } from './modal-manager';
export type {
  ModalCallbacks,
  ModalProps,
  /** @public Each dialog adds its line to it with `declare module`, which is no import. */
  ModalPropsById,
} from './modal-props';
export {
  type ConfirmationRequest,
  useConfirmationPopup,
} from './use-confirmation-popup';
export { useOpenCalendarEdit } from './use-open-calendar-edit';
export { useSteering } from './use-steering';
