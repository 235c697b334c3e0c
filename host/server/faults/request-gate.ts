import type { HttpBindings } from '@hono/node-server';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import type { Context, MiddlewareHandler, Next } from 'hono';
import { createOpenPromise } from '@/foundation/async';
import type { HostContext, HostSession } from '../host-context';
import { requestFaults } from './fault-kinds';
import type { Fault } from './faults';
import { readCall, type ServiceCall } from './service-call';

const longestAnswer = 100_000;

/** Writes every call of a service into the journal and lets the fault switches have their way. */
export function guardRequests(context: HostContext): MiddlewareHandler {
  const held = new Map<string, () => void>();

  return async (request, next) => {
    if (isOwnPath(request.req.path)) return next();
    const session = context.sessionOf(request);
    const call = await readCall(request);
    const startedAt = Date.now();
    const fault = session.faults.take({ request: call.names }, requestFaults);
    const isDropped = await answer(request, next, call, session, fault);
    if (call.isPageFile) return;
    session.journal.add({
      kind: 'request',
      at: startedAt,
      method: request.req.method,
      path: request.req.path,
      name: call.name,
      variables: call.variables,
      headers: call.headers,
      status: isDropped ? 0 : request.res.status,
      answer: isDropped ? undefined : await readAnswer(request.res),
      tookMs: Date.now() - startedAt,
    });
  };

  /** Does the work, and keeps the answer until the next matching request has its own. */
  async function holdBack(request: Context, next: Next, key: string): Promise<void> {
    const { promise, resolve } = createOpenPromise();
    // Before the work begins: the next request may come while it is done.
    held.set(key, resolve);
    await next();
    await Promise.race([promise, wait(undefined, request)]);
    if (held.get(key) === resolve) held.delete(key);
  }

  /** Gives back whether the connection was dropped. */
  async function answer(
    request: Context,
    next: Next,
    call: ServiceCall,
    session: HostSession,
    fault: Fault | null,
  ): Promise<boolean> {
    const key = `${session.id} ${call.name}`;
    const release = held.get(key);
    switch (fault?.kind) {
      case undefined:
        await next();
        break;
      case 'status': {
        const status = Number(fault.value);
        const isPage = status === 502;
        request.res = new Response(isPage ? '<html><body>Bad gateway</body></html>' : '{}', {
          status,
          headers: { 'content-type': isPage ? 'text/html' : 'application/json' },
        });
        break;
      }
      case 'graphql-error':
        await answerWithGraphqlError(request, next, call, fault.value);
        break;
      case 'lost-answer':
        await next();
        return drop(request);
      case 'drop':
        return drop(request);
      case 'empty':
        request.res = new Response('');
        break;
      case 'broken':
        request.res = new Response('{"data": {', { headers: { 'content-type': 'application/json' } });
        break;
      case 'body':
        request.res = new Response(String(fault.value), { headers: { 'cache-control': 'no-store' } });
        break;
      case 'delay':
        await wait(Number(fault.value), request);
        await next();
        break;
      case 'hang':
        await wait(undefined, request);
        return drop(request);
      case 'reorder':
        await (release ? next() : holdBack(request, next, key));
        break;
      case 'challenge':
        request.res = Response.json(
          { error: { error_code: 429, error_msg: 'challenge required', challenge_url: fault.value } },
          { status: 429, headers: { 'x-challenge': 'required' } },
        );
        break;
    }
    if (release) {
      held.delete(key);
      // The answer in hand goes out first.
      setTimeout(release, 50);
    }
    return false;
  }
}

/** The phone, the bridge and the switches themselves always work. */
function isOwnPath(path: string): boolean {
  return (
    path === '/host' || path === '/host/' || /^\/host\/(phone|bridge|control|gallery)(\/|\.|$)/.test(path)
  );
}

interface GraphqlFault {
  message: string;
  type?: string;
  /** An alias or field; the error's `path`. */
  field?: string;
  partial?: boolean;
}

async function answerWithGraphqlError(
  request: Context,
  next: Next,
  call: ServiceCall,
  value: unknown,
): Promise<void> {
  const fault = value as GraphqlFault;
  const error = {
    message: fault.message,
    path: fault.field ? [fault.field] : call.fields.slice(0, 1),
    extensions: { type: fault.type ?? 'internal' },
  };
  if (!fault.partial) {
    request.res = Response.json({ data: null, errors: [error] });
    return;
  }
  await next();
  const answer = await request.res.clone().json();
  if (fault.field && answer.data) answer.data[fault.field] = null;
  answer.errors = [...(answer.errors ?? []), error];
  // The new answer takes over the other headers of the first one.
  request.res.headers.delete('content-length');
  request.res = Response.json(answer);
}

/** Nothing where a test calls the app without a server. */
function getSocket(request: Context): HttpBindings['incoming']['socket'] | undefined {
  return (request.env as Partial<HttpBindings> | undefined)?.incoming?.socket;
}

/** A connection that only closes makes a browser ask again by itself; after these bytes it gives up. */
function drop(request: Context): true {
  const socket = getSocket(request);
  socket?.write('connection lost', () => socket.destroy());
  request.res = RESPONSE_ALREADY_SENT;
  return true;
}

/** Ends early when the caller has gone, so that nothing is kept for it. */
function wait(ms: number | undefined, request: Context): Promise<void> {
  const socket = getSocket(request);
  return new Promise((resolve) => {
    const end = (): void => {
      clearTimeout(timer);
      // A browser sends many requests over one connection.
      socket?.off('close', end);
      resolve();
    };
    const timer = ms === undefined ? undefined : setTimeout(end, ms);
    socket?.once('close', end);
  });
}

async function readAnswer(response: Response): Promise<unknown> {
  const type = response.headers.get('content-type') ?? '';
  if (!/json|text\/plain/.test(type)) return undefined;
  // A year of events is of no use in a journal, and would fill the memory. Where the length is known, it need not
  // even be read.
  const length = Number(response.headers.get('content-length'));
  if (length > longestAnswer) return `… (${length})`;
  const text = await response.clone().text();
  if (text.length > longestAnswer) return `${text.slice(0, longestAnswer)}… (${text.length})`;
  try {
    return JSON.parse(text);
  } catch {
    return text;
  }
}
