/*
 * Gives the shared form footer the submit text for creating, chosen by whether the device is
 * touch. Callers can pass only the three picked props, so the text cannot be overridden.
 */
import { IS_TOUCH } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { CalendarFormFooter, type CalendarFormFooterProps } from '../form/calendar-form-footer';
import { CALENDAR_FORM_MESSAGES as messages } from '../form/messages';

export function CreateCalendarFooter(
  props: Pick<CalendarFormFooterProps, 'isLoading' | 'isDisabled' | 'onSubmit'>,
) {
  const text = IS_TOUCH ? messages.addButtonText : messages.addButtonTextFull;
  return <CalendarFormFooter {...props} submitText={formatMessage(text)} />;
}
