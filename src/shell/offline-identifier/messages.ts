import type { Message } from '@/foundation/messages';

export const messages = {
  restored: { id: 'offlineIdentifier.restored', defaultMessage: 'Интернет-соединение восстановлено' },
  lost: { id: 'offlineIdentifier.lost', defaultMessage: 'Офлайн режим' },
  unsent: { id: 'offlineIdentifier.unsent', defaultMessage: 'Есть неотправленные изменения' },
  search: { id: 'offlineIdentifier.search', defaultMessage: 'Поиск сети' },
  hide: { id: 'offlineIdentifier.hide', defaultMessage: 'Скрыть' },
} satisfies Record<string, Message>;
