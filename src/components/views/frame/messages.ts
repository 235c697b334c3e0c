/*
 * Texts that the frame around a calendar view shows; `today` needs a `date`, which the toast
 * passes in already formatted.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('views', {
  slowWithEvents: 'Что-то с интернетом. События могут отображаться неверно',
  slowWithoutEvents: 'Что-то с интернетом. Подождите или зайдите позже.',
  loading: 'Загружаем события',
  failed: 'Загружено не всё',
  retry: 'Повторить',
  today: 'Сегодня {date}',
  viewSelect: 'Вид календаря',
  openSidebar: 'Открыть меню',
});
