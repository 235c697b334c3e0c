/*
 * Draws the bottom of a calendar form: the save button, a cancel button where there is room for
 * one, and anything the caller adds after them. It keeps no state, so loading and validity come
 * from the form.
 */
import type { ReactNode } from 'react';
import { AppButton } from '@/components/controls';
import { Footer, SaveButton } from '@/components/event-form';
import { IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { CALENDAR_FORM_MESSAGES as messages } from './messages';
import { CALENDAR_FORM_TEST_IDS } from './test-ids';

export interface CalendarFormFooterProps {
  submitText: string;
  /**
   * Also disables the save button, so a second tap cannot send the form twice.
   */
  isLoading: boolean;
  isDisabled?: boolean;
  onSubmit: () => void;
  /** Not offered on a phone, which has its own way back. */
  onCancel?: () => void;
  children?: ReactNode;
}

export function CalendarFormFooter({
  submitText,
  isLoading,
  isDisabled = false,
  onSubmit,
  onCancel,
  children,
}: CalendarFormFooterProps) {
  // Cancel needs both a non-touch device and a handler; passing onCancel on a touch device has no
  // effect. The children are drawn in either case.
  return (
    <Footer>
      <SaveButton
        appearance="accent"
        stretched={IS_TOUCH}
        loading={isLoading}
        disabled={isLoading || isDisabled}
        onClick={onSubmit}
        testId={CALENDAR_FORM_TEST_IDS.SUBMIT_BUTTON}
      >
        {submitText}
      </SaveButton>
      {!IS_TOUCH && onCancel && (
        <AppButton
          size="l"
          mode="secondary"
          appearance="neutral"
          onClick={onCancel}
          testId={CALENDAR_FORM_TEST_IDS.CANCEL_BUTTON}
        >
          {formatMessage(messages.declineButtonText)}
        </AppButton>
      )}
      {children}
    </Footer>
  );
}
