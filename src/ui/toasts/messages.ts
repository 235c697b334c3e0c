/*
 * Holds the wording that toasts have in common, together with a small group of messages under
 * `offline`.
 */
import { defineMessages, formatMessage } from '@/foundation/messages';

/**
 * Formatted once, when the module loads: the values are fixed from then on.
 */
export const NOTIFY_COMMON_TEXTS = {
  ReInviteAndChangesSaved: formatMessage({
    id: 'uRKC/g==',
    defaultMessage: 'Приглашение отправлено повторно. Изменения сохранены',
  }),
  ChangesSaved: formatMessage({ id: 'ReXG2g==', defaultMessage: 'Изменения сохранены' }),
  CreateEventSuccess: formatMessage({ id: 'P4DqBA==', defaultMessage: 'Событие создано' }),
  CreateTaskSuccess: formatMessage({ id: 'n7VGIw==', defaultMessage: 'Задача создана' }),
  Error: formatMessage({ id: '/8SbHw==', defaultMessage: 'Что-то пошло не так!' }),
  TooManyEvents: formatMessage({
    id: 'lV5WPQ==',
    defaultMessage:
      'Отображены не все события. Уменьшите количество выбранных календарей или обратитесь в поддержку',
  }),
} as const;

/**
 * The leading space lets it follow directly on the text before it.
 */
export const messages = defineMessages('offline', {
  others: ' и другие',
});
