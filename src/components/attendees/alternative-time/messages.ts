/*
 * Texts for the alternative-time popup and its toasts: `sent` reports success, while `offline` and
 * `failed` are used by the error messages class beside the mutation hook.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('alternativeTime', {
  title: 'Предложение о переносе события',
  original: 'Исходное время',
  proposed: 'Предложенное время',
  reason: 'Причина изменения события',
  tooLong: 'Превышено количество символов',
  send: 'Отправить',
  sent: 'Предложение о переносе отправлено организатору',
  offline: 'Подключитесь к интернету, чтобы предложить другое время',
  failed: 'Не удалось отправить предложение о переносе',
});
