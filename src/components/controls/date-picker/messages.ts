/*
 * Russian texts for the date picker's labels and buttons, gathered under the name datePicker.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('datePicker', {
  today: 'Сегодня',
  ready: 'Готово',
  date: 'Дата',
  chooseDate: 'Выбрать дату',
  previousDay: 'Предыдущий день',
  nextDay: 'Следующий день',
});
