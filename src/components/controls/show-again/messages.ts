/*
 * Defines the default texts of the question and its checkbox.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('showAgain', {
  title: 'Рекомендации',
  confirm: 'Продолжить',
  cancel: 'Отменить',
  doNotShow: 'Больше не показывать',
});
