/*
 * Decides whether a title is required and whether a given one is valid. isTitleRequired answers
 * from the configuration by kind of form, and its answer can be passed to validateTitle as
 * validateEmpty.
 */
import { getTooLongResult, type ValidationResult } from '@/components/controls';
import { type FormKind, getTextLengthValidator } from '@/components/form-model';
import {
  VALIDATE_FORM_TITLE_BY_EMPTY,
  VALIDATE_FORM_TITLE_BY_EMPTY_MODES,
  VALIDATE_FORM_TITLE_BY_LENGTH,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { messages } from '../messages';

/**
 * An undefined kind is never required to have a title.
 */
export function isTitleRequired(formKind: FormKind | undefined): boolean {
  return (
    VALIDATE_FORM_TITLE_BY_EMPTY &&
    formKind !== undefined &&
    VALIDATE_FORM_TITLE_BY_EMPTY_MODES.includes(formKind)
  );
}

interface TitleCheck {
  value: string;
  maxByteLength?: number;
  testId: string;
  validateEmpty?: boolean;
  isTouched?: boolean;
  isShowErrors?: boolean;
}

export function validateTitle({ value, maxByteLength, testId, ...check }: TitleCheck): ValidationResult {
  // Blanks alone count as empty. The error waits until the field is touched or errors are asked
  // for; before that an empty title goes on to the length check.
  if (check.validateEmpty && !value.trim() && (check.isTouched || check.isShowErrors)) {
    return {
      isValid: false,
      messageType: 'error',
      messageText: formatMessage(messages.titleRequired),
      messageTestId: `${testId}-empty-error`,
    };
  }
  const fits = getTextLengthValidator(VALIDATE_FORM_TITLE_BY_LENGTH);
  // A limit that is left out, or is 0, switches the length check off.
  return !maxByteLength || fits(value, maxByteLength) ? { isValid: true } : getTooLongResult(testId);
}
