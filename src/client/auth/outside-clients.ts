import type { AxiosInstance } from 'axios';
import { CoreError } from '@/foundation/errors';
import { noop } from '@/foundation/functions';
import type { SimpleLogger } from '@/telemetry/logger';

export interface AuthAnswer {
  /** The token comes with "connected" only. */
  status: string;
  access_token?: string | null;
}

/** The browser's sign-in with the account provider. */
export interface LoginSdk {
  init: (options: {
    clientId: string;
    scopes: readonly string[];
    /** E-mail of the user who is expected. */
    login?: string;
    onunavailable: () => void;
  }) => void;
  setOAuthHost: (host: string) => void;
  auth: (callback: (answer: AuthAnswer) => void) => void;
}

/** Signs in to the education product that embeds the calendar. */
export interface EdvanoAuthClient {
  handshake: () => Promise<unknown>;
  request: (name: 'EmbeddedCalendarOauthToken') => Promise<{ access_token?: string } | null | undefined>;
}

interface BraldenSuperappBridge {
  send: (action: string, payload?: unknown) => Promise<unknown>;
}

export interface BraldenAuthClient {
  getAccessToken: () => Promise<{ ok: boolean; data?: { access_token: string } | null; error?: unknown }>;
}

/** What hosts other than the mail app bring along to sign their users in. */
export interface OutsideClients {
  loginSdk: LoginSdk;
  createEdvanoClient: (settings: {
    authProviderUrl: string;
    onError: (error: unknown) => void;
  }) => EdvanoAuthClient;
  braldenSuperappBridge: BraldenSuperappBridge;
  createBraldenClient: (settings: {
    bridge: BraldenSuperappBridge;
    resource: string;
    /** Base of the API that the token is for. */
    apiUrl: string;
    logger: SimpleLogger;
    httpClient: AxiosInstance;
  }) => BraldenAuthClient;
}

const missing = new CoreError('This host has no way to sign in', { kind: 'OAUTH/NO_CLIENT' });
const fail = () => Promise.reject(missing);

/** In place until start-up brings the real ones: nobody gets a token. */
const clients: OutsideClients = {
  loginSdk: { init: noop, setOAuthHost: noop, auth: (callback) => callback({ status: 'unknown' }) },
  createEdvanoClient: () => ({ handshake: fail, request: fail }),
  braldenSuperappBridge: { send: fail },
  createBraldenClient: () => ({ getAccessToken: async () => ({ ok: false, error: missing }) }),
};

export function getOutsideClients(): Readonly<OutsideClients> {
  return clients;
}

/** Start-up calls this before the first request. */
export function setupOutsideClients(given: Partial<OutsideClients>): void {
  Object.assign(clients, given);
}
