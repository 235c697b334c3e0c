/*
 * Holds the texts of the reminder components, most of them under the reminders group and two with
 * ids of their own.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * The spaces around the word in the text of "or" belong to it: RemindersHeader puts it between a
 * sentence and a button and adds none itself.
 */
export const messages = {
  ...defineMessages('reminders', {
    title: 'Уведомления',
    add: 'Добавить напоминание',
    delete: 'Удалить напоминание',
    sent: 'Уведомление отправлено',
    channel: 'Способ напоминания',
    custom: 'другое...',
    email: 'Почта',
    zuntal: 'Мессенджер',
    sms: 'СМС',
    push: 'Приложение',
    webPush: 'Интерфейс',
    askOrganizer: 'Для изменений уведомлений обратитесь к организатору',
    or: ' или ',
    switchOff: 'выключите уведомления',
    forEveryone: 'Для всех',
    forMe: 'Для себя',
    sharingNote:
      'Только вы решаете, какими будут уведомления. Другие участники не смогут изменить эти настройки.',
    amount: 'Количество',
    unit: 'Единица времени',
    save: 'Сохранить',
    cancel: 'Отмена',
  }),
  time: { id: 'vXCksw==', defaultMessage: 'Время напоминания' },
  before: { id: 'yT0aag==', defaultMessage: 'за' },
};
