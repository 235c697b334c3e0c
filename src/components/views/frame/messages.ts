import type { Message } from '@/foundation/messages';

export const messages = {
  slowWithEvents: {
    id: 'views.slowWithEvents',
    defaultMessage: 'Что-то с интернетом. События могут отображаться неверно',
  },
  slowWithoutEvents: {
    id: 'views.slowWithoutEvents',
    defaultMessage: 'Что-то с интернетом. Подождите или зайдите позже.',
  },
  today: { id: 'views.today', defaultMessage: 'Сегодня {date}' },
  viewSelect: { id: 'views.viewSelect', defaultMessage: 'Вид календаря' },
  openSidebar: { id: 'views.openSidebar', defaultMessage: 'Открыть меню' },
} satisfies Record<string, Message>;
