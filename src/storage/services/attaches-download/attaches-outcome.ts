import { hasKey, isString } from '@/foundation/guards';

export interface AttachesError {
  code: string;
  reason?: string;
  cause?: unknown;
}

export interface AttachesFailure {
  ok: false;
  error: AttachesError;
}

/** Nothing here throws: a failure is an answer like any other. */
export type AttachesOutcome = { ok: true; result?: unknown } | AttachesFailure;

export type AttachesLogger = Record<'info' | 'warn' | 'error', (message: string, detail?: unknown) => void>;

export function failWith(error: AttachesError): AttachesFailure {
  return { ok: false, error };
}

function isAttachesError(value: unknown): value is AttachesError {
  return hasKey(value, 'code') && isString(value.code);
}

/** The native app's own errors stay as they are. */
export function toBridgeFailure(cause: unknown): AttachesFailure {
  return failWith(isAttachesError(cause) ? cause : { code: 'bridge_error', cause });
}

export function isTokenExpiredError({ code }: AttachesError): boolean {
  return code === 'token_expired';
}
