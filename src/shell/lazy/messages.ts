import type { Message } from '@/foundation/messages';

export const messages = {
  notLoaded: { id: 'lazy.notLoaded', defaultMessage: 'Не удалось загрузить часть страницы' },
} satisfies Record<string, Message>;
