/*
 * Turns the error types of attachments into texts and picks the one to show when several files
 * have failed. PRECEDENCE drives all three functions.
 */
import { USE_B2B_ATTACHES_ERROR_MESSAGES } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { AttachErrorType } from './files/attach-entry';
import { formatFileSize } from './files/format-file-size';
import { b2bErrorMessages, b2cErrorMessages, tileErrorMessages } from './messages';

/** The one that matters most first. */
const PRECEDENCE = [
  'OverSized',
  'NotEnoughSpace',
  'StorageNotAvailable',
  'Virus',
  'NameTooLong',
  'EmptyFile',
  'Default',
] as const;

/**
 * The limit is rounded to a whole number and offered to each message as size.
 */
export function createAttachErrorMessages(sizeLimit: number): Map<AttachErrorType, string> {
  const attachErrorMessages = USE_B2B_ATTACHES_ERROR_MESSAGES ? b2bErrorMessages : b2cErrorMessages;
  const size = formatFileSize({ round: 0 })(sizeLimit);
  return new Map(
    PRECEDENCE.map((name) => [AttachErrorType[name], formatMessage(attachErrorMessages[name], { size })]),
  );
}

/**
 * The order of the files does not matter: with Virus on the first and OverSized on the second,
 * OverSized is returned. Without errors it is undefined.
 */
export function getShownError(attaches: readonly { error?: AttachErrorType }[]): AttachErrorType | undefined {
  return PRECEDENCE.map((name) => AttachErrorType[name]).find((type) =>
    attaches.some(({ error }) => error === type),
  );
}

/**
 * A type that PRECEDENCE does not list gets the default text.
 */
export function getTileErrorText(error: AttachErrorType): string {
  return formatMessage(
    tileErrorMessages[PRECEDENCE.find((name) => AttachErrorType[name] === error) ?? 'Default'],
  );
}
