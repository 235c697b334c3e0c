import { formatMessage } from '@/foundation/messages';

const messages = {
  and: { id: 'MDHpDg==', defaultMessage: 'и' },
  andMore: { id: 'ZPm7KQ==', defaultMessage: 'и ещё' },
};

/** "a, b и c"; those beyond the limit are only counted: "a, b и ещё 3". */
export function joinNames(names: readonly (string | number)[], maxShown = Number.MAX_SAFE_INTEGER): string {
  if (names.length <= 1) return names.join('');
  if (names.length > maxShown) {
    return `${names.slice(0, maxShown).join(', ')} ${formatMessage(messages.andMore)} ${names.length - maxShown}`;
  }
  return `${names.slice(0, -1).join(', ')} ${formatMessage(messages.and)} ${names[names.length - 1]}`;
}
