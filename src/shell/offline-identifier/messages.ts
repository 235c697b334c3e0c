/*
 * Russian wording of the network bar, looked up by key when it renders.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('offlineIdentifier', {
  restored: 'Интернет-соединение восстановлено',
  lost: 'Офлайн режим',
  unsent: 'Есть неотправленные изменения',
  search: 'Поиск сети',
  hide: 'Скрыть',
});
