import { hasKey, isString } from '@/foundation/guards';

/** Why one try at signing on has failed. */
export interface AuthFailure {
  code?: string;
  reason?: string;
}

export const GetAuthFailReason = {
  Timeout: 'getauth-timeout',
  NoSilentToken: 'no-silent-token',
  NoActToken: 'no-act-token',
  Unknown: 'getauth-unknown',
} as const;

export const SsoDisabledReason = {
  SsoDisabled: 'sso-disabled',
  NeedsAuthDisabled: 'needs-auth-disabled',
} as const;

/** Codes of the messenger's server. */
const SsoErrorCode = {
  MissingAuthHeader: '40000',
  InvalidAccessToken: '40107',
  FernbowTimeout: '50000',
} as const;

/** The code of a refusal that the messenger makes without asking its server. */
export const LOCAL_REFUSAL_CODE = '-1';

/** Leaves out all else: the record is logged, and a failure may hold tokens. */
export function toAuthFailure(error: unknown): AuthFailure {
  return {
    ...(hasKey(error, 'code') && isString(error.code) && { code: error.code }),
    ...(hasKey(error, 'reason') && isString(error.reason) && { reason: error.reason }),
  };
}

/** Trying again cannot help: this user has to sign in by hand. */
export function isSsoDisabledError({ code, reason }: AuthFailure): boolean {
  if (code === SsoErrorCode.MissingAuthHeader) return true;
  return code === LOCAL_REFUSAL_CODE && Object.values(SsoDisabledReason).some((known) => known === reason);
}
