import axios, { type AxiosInstance } from 'axios';
import { camelCase, isPlainObject, snakeCase } from 'es-toolkit';
import type { ApiConfig } from './records';

/** A request that hangs would keep the form from being saved. */
const TIMEOUT_MS = 15_000;

function renameKeys(value: unknown, rename: (key: string) => string): unknown {
  if (Array.isArray(value)) return value.map((element) => renameKeys(element, rename));
  if (!isPlainObject(value)) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, member]) => [rename(key), renameKeys(member, rename)]),
  );
}

/** A list becomes one parameter for each element. */
function toQueryString(params: Record<string, unknown>): string {
  return Object.entries(params)
    .flatMap(([key, value]) => [value ?? []].flat().map((element) => [snakeCase(key), element] as const))
    .map(
      ([key, value]) =>
        `${key}=${encodeURIComponent(value instanceof Date ? value.toISOString() : String(value))}`,
    )
    .join('&');
}

function parseAnswer(text: string): unknown {
  try {
    return renameKeys(JSON.parse(text), camelCase);
  } catch {
    return text;
  }
}

/** The service speaks in snake case, the planner in camel case. */
export function createHttpClient(
  { apiPrefix, getAccessToken }: Pick<ApiConfig, 'apiPrefix' | 'getAccessToken'>,
  currentUserEmail?: string,
): AxiosInstance {
  const client = axios.create({
    baseURL: apiPrefix,
    timeout: TIMEOUT_MS,
    headers: { 'Content-Type': 'application/json' },
    paramsSerializer: toQueryString,
    transformRequest: (body: unknown) => JSON.stringify(renameKeys(body, snakeCase)),
    transformResponse: parseAnswer,
  });
  let refusedToken: string | undefined;
  client.interceptors.request.use(async (request) => {
    const token = await getAccessToken?.(refusedToken);
    if (token) request.headers.set('Authorization', `Bearer ${token}`);
    if (currentUserEmail) request.headers.set('X-Email', currentUserEmail);
    return request;
  });
  client.interceptors.response.use(undefined, (failure: unknown) => {
    // Whoever prints a failure prints its request, too. A repeat asks for the token anew.
    if (axios.isAxiosError(failure)) {
      const authorization = String(failure.config?.headers.get('Authorization') ?? '');
      if (failure.status === 401) refusedToken = authorization.replace('Bearer ', '');
      failure.config?.headers.delete('Authorization');
    }
    throw failure;
  });
  return client;
}
