/**
 * Test ids for the confirmation popup and its buttons.
 */
export const CONFIRM_POPUP_TEST_IDS = {
  popup: 'confirm-popup',
  dismissButton: 'dismiss',
  footerButtons: { submit: 'submit', cancel: 'cancel' },
} as const;
