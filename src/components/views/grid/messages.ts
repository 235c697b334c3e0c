import type { Message } from '@/foundation/messages';

export const messages = {
  allDay: { id: 'grid.allDay', defaultMessage: 'Весь день' },
  until: { id: 'grid.until', defaultMessage: 'до {to}' },
  moreFullDayEvents: {
    id: 'grid.moreFullDayEvents',
    defaultMessage: 'Показать события на весь день: ещё {count}',
  },
  tentative: { id: 'grid.tentative', defaultMessage: 'под вопросом' },
  needsAction: { id: 'grid.needsAction', defaultMessage: 'без ответа' },
  declined: { id: 'grid.declined', defaultMessage: 'отклонено' },
  hoverCreate: { id: 'grid.hoverCreate', defaultMessage: 'Создать' },
  hoverEvent: { id: 'grid.hoverEvent', defaultMessage: 'событие' },
  minutes: { id: 'grid.minutes', defaultMessage: '{minutes} минут' },
  hoursAndMinutes: { id: 'grid.hoursAndMinutes', defaultMessage: '{hours} ч. {minutes} мин.' },
  hourOne: { id: 'grid.hourOne', defaultMessage: 'час' },
  hourFew: { id: 'grid.hourFew', defaultMessage: 'часа' },
  hourMany: { id: 'grid.hourMany', defaultMessage: 'часов' },
  loading: { id: 'grid.loading', defaultMessage: 'Загружаем события' },
  failed: { id: 'grid.failed', defaultMessage: 'Не удалось загрузить события' },
  retry: { id: 'grid.retry', defaultMessage: 'Повторить' },
} satisfies Record<string, Message>;
