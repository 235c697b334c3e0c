import { serviceHosts } from '@/config/default-addresses';
import { BadRequestError } from './bad-request-error';
import { get } from './variables';

const [defaultLabel, ...topLevelLabels] = serviceHosts.main.split('.');

interface AccountLogin {
  backUrl?: string;
  from?: string;
  allowExternal?: boolean;
}

/** The front server may pass the port on, too. */
export function getHostName(): string {
  return (get('HOST') ?? '').replace(/:\d+$/, '');
}

/** Addresses of the sign-in services in the domain that the request came to. */
export const utils = {
  get host(): string {
    const host = getHostName();
    const [last = '', label = defaultLabel] = host.split('.').reverse();
    if (/^\d*$/.test(last)) throw new BadRequestError(`Invalid host: ${host}`);
    return [label, ...topLevelLabels].join('.');
  },
  get accountHost(): string {
    return `account.${utils.host}`;
  },
  get accountBaseUrl(): string {
    return `https://${utils.accountHost}`;
  },
  get accountLoginBaseUrl(): string {
    return `${utils.accountBaseUrl}/login`;
  },
  get authHost(): string {
    return `auth.${utils.host}`;
  },
  get authBaseUrl(): string {
    return `https://${utils.authHost}`;
  },
  get authLoginBaseUrl(): string {
    return `${utils.authBaseUrl}/cgi-bin/auth`;
  },
  getAccountLoginUrl: ({ backUrl, from, allowExternal = true }: AccountLogin): string =>
    withParams(utils.accountLoginBaseUrl, {
      page: backUrl,
      from,
      allow_external: allowExternal ? '1' : undefined,
    }),
  getAuthLoginUrl: ({ reloginEmail, backUrl }: { reloginEmail?: string; backUrl?: string }): string =>
    withParams(utils.authLoginBaseUrl, { Login: reloginEmail, Page: backUrl }),
};

function withParams(address: string, params: Record<string, string | undefined>): string {
  const url = new URL(address);
  for (const [name, value] of Object.entries(params)) {
    if (value !== undefined) url.searchParams.set(name, value);
  }
  return url.href;
}

export function removeURLParameter(address: string, name: string): string {
  const url = new URL(address);
  url.searchParams.delete(name);
  return url.href;
}
