import { isString } from '@/foundation/guards';
import { parvoHtmlEncode } from '../../templates';
import { type ContextData, internal } from './engine';

/*
 * A safe read gives a text HTML-encoded, and suits a place that takes markup as it is. Whatever goes into JSON, an
 * address or an attribute is read unsafely and escaped where it lands: encoded twice it would be another value.
 */

export function parvoGet(data: ContextData, name: string, defaultValue?: unknown, unsafe = false): unknown {
  const value = internal.get(data, name, defaultValue);
  return isString(value) && !unsafe ? parvoHtmlEncode(value) : value;
}

export const parvoGetVars = internal.getVars;
export const parvoSetVars = internal.sv;

export function parvoGetQueryParam(data: ContextData, name: string, defaultValue?: string, unsafe = false) {
  const raw = unsafe ? internal.get(data, `RAW_GET_${name}`) : undefined;
  return toText(raw ?? parvoGet(data, `GET_${name}`, undefined, unsafe)) ?? defaultValue;
}

export function parvoGetHeader(data: ContextData, name: string, defaultValue?: string, unsafe = false) {
  const value = parvoGet(data, `__HEADER_${name.toUpperCase().replaceAll('-', '_')}`, undefined, unsafe);
  return isString(value) && value ? value : defaultValue;
}

export function parvoGetSlot(data: ContextData, id: number, defaultValue?: string): string | undefined {
  return toText(internal.slot(data, id, defaultValue));
}

/** The engine gives a variable as a text, a number or a flag, as it happens to keep it. */
export function toText(value: unknown): string | undefined {
  return value === undefined || value === null ? undefined : String(value);
}
