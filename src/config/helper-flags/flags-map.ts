import { tryOr } from '@/foundation/functions';
import { isString } from '@/foundation/guards';

/** The server's index of a helper, with whatever else its flag is to start with. */
interface FlagDefinition {
  index: string;
  [field: string]: unknown;
}

export type FlagNames = Record<string, FlagDefinition>;

/** By the server's index: a name, or a record with one. */
export type FlagsMap = Readonly<Record<string, string | { name?: string; [field: string]: unknown }>>;

export function readFlagsMap(map: FlagsMap): FlagNames {
  const entries = Object.entries(map).flatMap(([index, value]) => {
    const { name, ...fields } = isString(value) ? { name: value } : value;
    return name && !Number.isNaN(Number(index)) ? [[name, { index, ...fields }] as const] : [];
  });
  return Object.fromEntries(entries);
}

/** Tokens such as "promo?index=466&expires=2030-01-01", between blanks. */
export function readFlagsText(text: string): FlagNames {
  const entries = text
    .trim()
    .split(/\s+/)
    .flatMap((token) => {
      const [name = '', query = ''] = token.split('?');
      const { index, ...fields } = Object.fromEntries(query.split('&').map(readParameter));
      return index === undefined ? [] : [[name, { index, ...fields }] as const];
    });
  return Object.fromEntries(entries);
}

function readParameter(parameter: string): [key: string, value: string] {
  const [key = '', value = ''] = parameter.split('=');
  return [decode(key), decode(value)];
}

/** Old maps were escaped in ways that the standard decoder refuses. */
function decode(text: string): string {
  return tryOr(() => decodeURIComponent(text), unescape(text));
}
