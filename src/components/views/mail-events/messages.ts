/*
 * Holds the Russian texts of the mail events page and its filter chips; {nbsp} is filled in when
 * formatted.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('mailEvents', {
  events: 'Мероприятия',
  order: 'Заказы',
  subscribes: 'Подписки',
  travel: 'Путешествия',
  others: 'Другое',
  appointment: 'Записи',
  empty: 'Здесь появятся ваши заказы, билеты и{nbsp}оплаты из{nbsp}Почты',
  goToCalendar: 'Перейти в календарь',
});
