/*
 * Texts of the sign-in toast; the names in braces must match the values given to `formatMessage`.
 */
import type { Message } from '@/foundation/messages';

export const messages = {
  title: { id: '1XDoEg==', defaultMessage: 'Успешный вход для {email}' },
  time: { id: '6xzCoQ==', defaultMessage: 'Предыдущий вход: {formattedTime}' },
  at: { id: '4P16WA==', defaultMessage: 'в' },
} satisfies Record<string, Message>;
