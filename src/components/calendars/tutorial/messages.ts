/*
 * Holds the tutorial's texts: a group defined under the 'tutorial' name, and others with their own
 * ids, of which save serves both page and popup.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = {
  ...defineMessages('tutorial', {
    pageText: 'Выберите интересные события, чтобы их не пропустить.',
    skip: 'Пропустить',
    empty: 'Не удалось открыть события',
    retry: 'Попробовать снова',
  }),
  popupText: { id: 'w7qlGA==', defaultMessage: 'Выберите интересные вам события:' },
  save: { id: 'Kt5WCw==', defaultMessage: 'Сохранить' },
  cancel: { id: 'Ylb4Vg==', defaultMessage: 'Отменить' },
};
