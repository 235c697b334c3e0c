/*
 * Holds the Russian interface texts that the strip's components look up by key.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('strip', {
  today: 'Сегодня',
  changeDay: 'Изменить день',
  showMonth: 'Показать месяц',
  showWeek: 'Показать неделю',
  year: 'Год',
  closePromo: 'Закрыть',
});
