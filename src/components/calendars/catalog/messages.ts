/*
 * Russian texts for a failed load and the catalogue's buttons.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('catalog', {
  failed: 'Не удалось открыть события',
  retry: 'Попробовать снова',
  save: 'Сохранить',
  skip: 'Пропустить',
  cancel: 'Отменить',
});
