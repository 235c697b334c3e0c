/*
 * Sorts the failures of cloud requests. The service marks its errors with the kinds from here;
 * getFailedRequest later finds the API one and hands out its cause, and readRefusal takes status
 * and code from that.
 */
import { CoreError, isGraphqlClientError, isHttpClientError } from '@/foundation/errors';
import { getMemberText } from '@/foundation/guards';
import { AttachErrorType } from '../files/attach-entry';

export const ATTACHES_ERROR_KIND = {
  API: 'ATTACHES/API',
  EMPTY_FILE: 'ATTACHES/EMPTY_FILE',
  LA_NOT_ACCEPTED: 'ATTACHES/LA_NOT_ACCEPTED',
  LA_REQUEST: 'ATTACHES/LA_REQUEST',
  ENSURE_DIR: 'ATTACHES/ENSURE_DIR',
} as const;

const errorTypeByCode = new Map<string, AttachErrorType>([
  ['CONDITION/OVERQUOTA', AttachErrorType.NotEnoughSpace],
  ['CONDITION/NAMETOOLONG', AttachErrorType.NameTooLong],
  ['CONDITION/BLOCKED', AttachErrorType.StorageNotAvailable],
]);

/** What the cloud answered to a failed request, sent directly or through the GraphQL client. */
export function readRefusal(failure: unknown): { status: number | undefined; code: string } {
  // The GraphQL client wraps the HTTP failure, so it is unwrapped first.
  const error = isGraphqlClientError(failure) ? failure.networkError : failure;
  const { status, data } = (isHttpClientError(error) && error.response) || {};
  return { status, code: getMemberText(data, 'error') };
}

export function getFailedRequest(error: unknown): unknown {
  return CoreError.findByKind(error, ATTACHES_ERROR_KIND.API)?.cause;
}

/**
 * An empty file is tested first, as no request stands behind it. An answer with the error
 * "CONDITION/OVERQUOTA" gives NotEnoughSpace; unlisted codes give Default.
 */
export function getAttachErrorType(error: unknown): AttachErrorType {
  if (CoreError.findByKind(error, ATTACHES_ERROR_KIND.EMPTY_FILE)) return AttachErrorType.EmptyFile;
  return errorTypeByCode.get(readRefusal(getFailedRequest(error)).code) ?? AttachErrorType.Default;
}
