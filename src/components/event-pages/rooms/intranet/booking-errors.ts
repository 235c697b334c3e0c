/*
 * Passes errors of intranet booking to the core logger under one shared tag. The helpers with
 * fixed categories go through the general function, which other modules also call with a category
 * of their own.
 */
import { coreLoggerDispatchError } from '@/foundation/page';
import { Tag } from '@/telemetry/errors';

export function logSharedError(
  category: string,
  error: unknown,
  data?: unknown,
  log?: boolean | string,
): void {
  coreLoggerDispatchError(error, data, { tag: Tag.Shared, category, log });
}

export function logBookingCalendarIdError(): void {
  logSharedError('intrnt_bkng_clnd_id_err', new Error('Calendar id is not found'));
}

/**
 * The message handler passes String(status), so a message without a status is logged as
 * "undefined".
 */
export function logBookingStatusError(status: string | number): void {
  logSharedError('intrnt_bkng_err', new Error(`Intranet link post message has status ${status}`));
}

export function logIntranetEventNotFound(error: unknown): void {
  logSharedError('intrnt_ev_not_fnd', error);
}

export function logIntranetEventError(error: unknown): void {
  logSharedError('intrnt_ev_err', error);
}

export function logBookingNotifyError(message: string): void {
  logSharedError('intrnt_bkng_ntf_err', new Error(message));
}
