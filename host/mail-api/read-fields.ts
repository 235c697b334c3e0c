import type { Context } from 'hono';

function readValue(value: unknown): unknown {
  if (typeof value !== 'string') return value;
  try {
    return JSON.parse(value);
  } catch {
    return value;
  }
}

async function readBody(request: Context): Promise<Record<string, unknown>> {
  if (request.req.method === 'GET') return {};
  const text = await request.req.text();
  const body = readValue(text);
  return typeof body === 'object' && body !== null
    ? { ...body }
    : Object.fromEntries(new URLSearchParams(text));
}

/** What was sent with a call, in its address and its body. Lists and records come as JSON text. */
export async function readFields(request: Context): Promise<Record<string, unknown>> {
  const fields = { ...request.req.query(), ...(await readBody(request)) };
  return Object.fromEntries(Object.entries(fields).map(([name, value]) => [name, readValue(value)]));
}
