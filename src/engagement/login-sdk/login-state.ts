import type { AUTH_CONNECTED, AUTH_NOT_AUTHORIZED, AUTH_UNKNOWN } from './constants';

export type AuthStatus = typeof AUTH_CONNECTED | typeof AUTH_NOT_AUTHORIZED | typeof AUTH_UNKNOWN;
export type Profile = Readonly<Record<string, unknown>>;

export interface AuthAnswer {
  status: AuthStatus;
  access_token: string | null;
}

export interface LoginState extends AuthAnswer {
  user: Profile | null;
}
