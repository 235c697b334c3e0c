import type { Message } from '@/foundation/messages';

export const messages = {
  agenda: { id: 'header.agenda', defaultMessage: 'Расписание' },
  day: { id: 'header.day', defaultMessage: 'День' },
  week: { id: 'header.week', defaultMessage: 'Неделя' },
  year: { id: 'header.year', defaultMessage: 'Год' },
  congratulation: { id: 'header.congratulation', defaultMessage: 'Поздравление' },
  back: { id: 'header.back', defaultMessage: 'Назад' },
  close: { id: 'header.close', defaultMessage: 'Закрыть' },
  menu: { id: 'header.menu', defaultMessage: 'Меню' },
} satisfies Record<string, Message>;
