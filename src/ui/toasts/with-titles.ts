import { formatMessage, type Message } from '@/foundation/messages';
import { toShownLine } from '@/foundation/text';
import { messages } from './messages';

const MOST_TITLES = 3;

/** A message that names what it is about, as far as that has names. */
export function withTitles(message: Message, titles: readonly string[] = [], values: object = {}): string {
  const named = titles.slice(0, MOST_TITLES).map((title) => `«${toShownLine(title)}»`);
  const others = titles.length > MOST_TITLES ? formatMessage(messages.others) : '';
  return formatMessage(message, {
    ...values,
    titles: named.length > 0 ? `: ${named.join(', ')}${others}` : '',
  });
}
