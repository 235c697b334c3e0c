import { mapValues } from 'es-toolkit';
import type { Message } from './format-message';

/** The Russian texts of one screen by their names, of which their ids are made. */
export function defineMessages<Name extends string>(
  screen: string,
  texts: Readonly<Record<Name, string>>,
): Readonly<Record<Name, Message>> {
  return mapValues(texts, (defaultMessage, name) => ({ id: `${screen}.${name}`, defaultMessage }));
}
