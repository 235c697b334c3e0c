export const messages = {
  empty: { id: 'inbox.empty', defaultMessage: 'У{nbsp}вас пока нет новых приглашений' },
  toCalendar: { id: 'inbox.toCalendar', defaultMessage: 'Перейти в календарь' },
} as const;
