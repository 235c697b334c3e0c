/*
 * Text for an event that could not be loaded.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('ampEvent', {
  loadFailed: 'Не удалось загрузить событие',
});
