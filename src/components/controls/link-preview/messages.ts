/*
 * Defines the Russian texts for copying, editing and removing a link.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('linkPreview', {
  copy: 'Скопировать',
  edit: 'Изменить ссылку',
  remove: 'Удалить ссылку',
});
