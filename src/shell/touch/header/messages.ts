/*
 * Texts for the header: names of views, a page title and button labels.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('header', {
  agenda: 'Расписание',
  day: 'День',
  week: 'Неделя',
  year: 'Год',
  congratulation: 'Поздравление',
  back: 'Назад',
  close: 'Закрыть',
  menu: 'Меню',
});
