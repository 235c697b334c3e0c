/*
 * Holds the two toast texts for a log export, done or failed.
 */
import type { Message } from '@/foundation/messages';

export const messages = {
  saved: { id: 'KFlN7w==', defaultMessage: 'Логи сохранены' },
  failed: { id: 'X3XTzw==', defaultMessage: 'Не удалось сохранить логи' },
} satisfies Record<string, Message>;
