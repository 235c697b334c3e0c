import { isPlainObject } from '../objects/plain-object';

/** Defaults say which fields a record has, so they must be a record themselves. */
export function checkScheme(name: string, scheme: unknown): asserts scheme is Record<string, unknown> {
  if (!isPlainObject(scheme)) throw new Error(`describeModel "${name}" incorrect, schema must be object`);
}
