/*
 * Texts for the toasts about shared calendars and for a warning; calendarImported needs mdash and
 * lsep when formatted.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('sharedCalendar', {
  calendarImported: 'Календарь импортирован {mdash}{lsep}вот-вот загрузится',
  calendarKnown: 'Этот календарь у вас уже есть',
  answerWarning: 'Изменения на этой странице пропадут. Если остаться, ответ на приглашение не отправится',
});
