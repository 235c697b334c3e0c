import type { Message } from '@/foundation/messages';

export const messages = {
  calendarImported: {
    id: 'sharedCalendar.imported',
    defaultMessage: 'Календарь импортирован {mdash}{lsep}вот-вот загрузится',
  },
  calendarKnown: { id: 'sharedCalendar.known', defaultMessage: 'Этот календарь у вас уже есть' },
  leaveQuestion: { id: 'steering.leaveQuestion', defaultMessage: 'Уйти без сохранения?' },
  leaveWarning: { id: 'steering.leaveWarning', defaultMessage: 'Изменения на этой странице пропадут' },
  leave: { id: 'steering.leave', defaultMessage: 'Уйти' },
  stay: { id: 'steering.stay', defaultMessage: 'Остаться' },
} satisfies Record<string, Message>;
