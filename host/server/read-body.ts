import type { Context } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { isPlainObject, matchesShape, type Shape } from '@/foundation/guards';

/** The JSON record of a request. Anything else, or one without the members that the shape asks for, is a 400. */
export async function readBody<T>(request: Context, shape: Shape = {}): Promise<T> {
  const body = await request.req.json<T>().catch(() => undefined);
  if (body !== undefined && isPlainObject(body) && matchesShape(body, shape)) return body;
  throw new HTTPException(400, { message: 'Malformed body' });
}
