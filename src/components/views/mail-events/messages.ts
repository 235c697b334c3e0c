import type { Message } from '@/foundation/messages';

export const messages = {
  events: { id: 'mailEvents.events', defaultMessage: 'Мероприятия' },
  order: { id: 'mailEvents.order', defaultMessage: 'Заказы' },
  subscribes: { id: 'mailEvents.subscribes', defaultMessage: 'Подписки' },
  travel: { id: 'mailEvents.travel', defaultMessage: 'Путешествия' },
  others: { id: 'mailEvents.others', defaultMessage: 'Другое' },
  appointment: { id: 'mailEvents.appointment', defaultMessage: 'Записи' },
  empty: {
    id: 'mailEvents.empty',
    defaultMessage: 'Здесь появятся ваши заказы, билеты и{nbsp}оплаты из{nbsp}Почты',
  },
  goToCalendar: { id: 'mailEvents.goToCalendar', defaultMessage: 'Перейти в календарь' },
} satisfies Record<string, Message>;
