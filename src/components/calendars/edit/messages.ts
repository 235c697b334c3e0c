export const messages = {
  deleteOffline: {
    id: 'editCalendar.deleteOffline',
    defaultMessage: 'Подключитесь к интернету, чтобы удалить календарь',
  },
  deleteFailed: { id: 'editCalendar.deleteFailed', defaultMessage: 'Не смогли удалить календарь' },
  deleteQuestion: { id: 'editCalendar.deleteQuestion', defaultMessage: 'Удалить календарь?' },
  deleteWarning: {
    id: 'editCalendar.deleteWarning',
    defaultMessage: 'Календарь и все события будут удалены. Их не получится восстановить.',
  },
  leaveWarning: {
    id: 'editCalendar.leaveWarning',
    defaultMessage: 'Календарь пропадёт только у вас. У владельца он останется вместе с событиями.',
  },
  delete: { id: 'editCalendar.delete', defaultMessage: 'Удалить' },
  cancel: { id: 'editCalendar.cancel', defaultMessage: 'Отменить' },
  moreActions: { id: 'editCalendar.moreActions', defaultMessage: 'Другие действия' },
  notLoaded: { id: 'editCalendar.notLoaded', defaultMessage: 'Не удалось открыть календарь' },
  back: { id: 'editCalendar.back', defaultMessage: 'Вернуться к календарям' },
} as const;
