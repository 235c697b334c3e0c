/*
 * Wraps the common form footer for the steps of an import, picking the submit text by step.
 */
import { formatMessage } from '@/foundation/messages';
import { CalendarFormFooter, type CalendarFormFooterProps } from '../form/calendar-form-footer';
import { CALENDAR_FORM_MESSAGES as messages } from '../form/messages';

const BUTTON_TEXTS = { link: messages.continueButtonText, details: messages.importCalendarButtonText };

interface ImportCalendarFooterProps extends Omit<CalendarFormFooterProps, 'submitText' | 'children'> {
  /**
   * Follows the keys of BUTTON_TEXTS, so a new step starts with its text there.
   */
  step: keyof typeof BUTTON_TEXTS;
}

export function ImportCalendarFooter({ step, ...footer }: ImportCalendarFooterProps) {
  return <CalendarFormFooter {...footer} submitText={formatMessage(BUTTON_TEXTS[step])} />;
}
