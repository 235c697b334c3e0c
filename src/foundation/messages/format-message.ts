import { memoize } from 'es-toolkit';

/** A text the user sees: its id and the Russian wording. */
export interface Message {
  readonly id: string;
  readonly defaultMessage: string;
}

export type MessageValues = Readonly<Record<string, string | number | null | undefined>>;

const ARGUMENT = /\{\s*(\w+)\s*\}/;

/** Plain text and argument names in turn, beginning with text. Lists format the same few texts over and over. */
const parseText = memoize((text: string) => text.split(ARGUMENT));

/**
 * There are named arguments only, no plural or select rules: a caller picks the message with the right
 * Russian form. An argument without a value stays visible as "{name}", which is easier to notice than a gap.
 */
export function formatMessage({ defaultMessage }: Message, values: MessageValues = {}): string {
  return parseText(defaultMessage)
    .map((part, index) => {
      if (index % 2 === 0) return part;
      return part in values ? (values[part] ?? '') : `{${part}}`;
    })
    .join('');
}
