import type { Message } from '@/foundation/messages';

export const messages = {
  calendarImported: {
    id: 'sharedCalendar.imported',
    defaultMessage: 'Календарь импортирован {mdash}{lsep}вот-вот загрузится',
  },
  calendarKnown: { id: 'sharedCalendar.known', defaultMessage: 'Этот календарь у вас уже есть' },
  answerWarning: {
    id: 'steering.answerWarning',
    defaultMessage: 'Изменения на этой странице пропадут. Если остаться, ответ на приглашение не отправится',
  },
} satisfies Record<string, Message>;
