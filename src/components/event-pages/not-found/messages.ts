/*
 * Holds the texts of the not-found page; the caller fills in `{nbsp}`.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('eventNotFound', {
  title: 'Тут нет события',
  text: 'Возможно, у{nbsp}вас нет доступа к{nbsp}событию или его отменили. Попробуйте уточнить у{nbsp}организатора',
  goToCalendar: 'Перейти в календарь',
});
