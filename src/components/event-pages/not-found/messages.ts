export const messages = {
  title: { id: 'eventNotFound.title', defaultMessage: 'Тут нет события' },
  text: {
    id: 'eventNotFound.text',
    defaultMessage:
      'Возможно, у{nbsp}вас нет доступа к{nbsp}событию или его отменили. Попробуйте уточнить у{nbsp}организатора',
  },
  goToCalendar: { id: 'eventNotFound.goToCalendar', defaultMessage: 'Перейти в календарь' },
} as const;
