import { hasKey, isObject } from '@/foundation/guards';
import type { RpcAnswer } from '../rpc-types';

/** Statuses come as numbers or as texts; anything else is no status. */
function toStatus(value: unknown): number {
  return Number(value) || 0;
}

function readHeaders(value: unknown): Record<string, unknown> {
  return isObject(value) ? value : {};
}

export function parseRestAnswer(raw: unknown): RpcAnswer {
  if (!isObject(raw)) return { status: 500, headers: {}, body: raw };
  return { status: toStatus(raw.status), headers: readHeaders(raw.headers), body: raw.body };
}

interface MailAPIEnvelope {
  status: unknown;
  body?: unknown;
  [member: string]: unknown;
}

function isMailAPIResponse(value: unknown): value is MailAPIEnvelope {
  return hasKey(value, 'status');
}

/** The envelope speaks for the answer: its status, not that of the exchange, says how the call went. */
export function parseMailapiAnswer(raw: {
  status?: unknown;
  error?: unknown;
  headers?: unknown;
  body?: unknown;
}): RpcAnswer {
  const headers = readHeaders(raw.headers);
  const { body } = raw;
  if (isMailAPIResponse(body)) return { body: undefined, ...body, status: toStatus(body.status), headers };
  const status = toStatus(raw.status);
  // Somebody else's page comes with a status of success, too.
  return { status: raw.error && status < 300 ? 0 : status, body, headers };
}
