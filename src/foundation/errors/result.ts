export interface OkResult<T> {
  ok: true;
  data: T;
  error: null;
}

export interface ErrorResult<E = unknown> {
  ok: false;
  data: null;
  error: E;
}

/** What services give back that tell a failure instead of throwing it. */
export type Result<T, E = unknown> = OkResult<T> | ErrorResult<E>;

export function okResult<T>(data: T): OkResult<T> {
  return { ok: true, data, error: null };
}

export function errorResult<E>(error: E): ErrorResult<E> {
  return { ok: false, data: null, error };
}
