/*
 * Holds the create form's texts under 'createEvent'; whoever formats calendarGone has to pass a
 * value for {calendar}.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('createEvent', {
  noNetwork: 'Подключитесь к интернету, чтобы сохранить событие',
  calendarGone: 'Календарь удалили или закрыли к нему доступ. Событие можно сохранить в «{calendar}»',
  copyIncomplete: 'Событие скопировано не полностью',
  failed: 'Не смогли сохранить событие',
});
