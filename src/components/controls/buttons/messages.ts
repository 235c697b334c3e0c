/*
 * Defines the Russian texts of these buttons under the name 'buttons'.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('buttons', {
  addEvent: 'Создать событие',
  moreActions: 'Другие действия',
});
