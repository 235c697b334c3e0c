import { isFunction, isObject } from '@/foundation/guards';
import { getPageGlobal } from '@/foundation/page';

/** What the template engine knows of one request. Only its own functions can read it; without it, a plain record. */
export type ContextData = Record<string, unknown>;

export function isParvoEnv(): boolean {
  return isFunction(getPageGlobal('__get')) && isFunction(getPageGlobal('__slot'));
}

function callEngine(name: string, args: unknown[], fallback: () => unknown): unknown {
  const primitive = getPageGlobal(name);
  return isFunction(primitive) ? Reflect.apply(primitive, undefined, args) : fallback();
}

function readField(data: ContextData, name: string, defaultValue: unknown): unknown {
  return Object.prototype.hasOwnProperty.call(data, name) ? data[name] : defaultValue;
}

/** The engine's four primitives. */
export const internal = {
  get: (data: ContextData, name: string, defaultValue?: unknown): unknown =>
    callEngine('__get', [data, name, defaultValue], () => readField(data, name, defaultValue)),

  slot: (data: ContextData, id: number, defaultValue?: string): unknown =>
    callEngine('__slot', [data, id, defaultValue], () => readField(data, `SLOT_${id}`, defaultValue)),

  getVars(data: ContextData): ContextData {
    const vars = callEngine('__getvars', [data], () => data);
    return isObject(vars) ? { ...vars } : {};
  },

  sv: (data: ContextData, vars: ContextData): void => void callEngine('__sv', [data, vars], () => undefined),
};
