import { isArray, isPlainObject } from '@/foundation/guards';
import type { DivkitInstance } from './card-types';

type Card = { execAction(action: { log_id: string; typed?: object }): void };

function getValueType(value: unknown): string {
  if (isArray(value)) return 'array';
  return isPlainObject(value) ? 'dict' : typeof value;
}

/** All variables but the theme are keys of the card's dictionary "local". */
export function setDivkitVariable(
  card: DivkitInstance,
  name: string,
  value: unknown,
  type = getValueType(value),
): void {
  const target =
    name === 'appTheme'
      ? { type: 'set_variable', variable_name: name }
      : { type: 'dict_set_value', variable_name: 'local', key: name };
  // The renderer checks the value against its type by itself.
  const receiver: Card = card;
  receiver.execAction({ log_id: 'updateVariable', typed: { ...target, value: { type, value } } });
}
