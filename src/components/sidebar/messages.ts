export const messages = {
  close: { id: 'sidebar.close', defaultMessage: 'Закрыть' },
  settings: { id: 'sidebar.settings', defaultMessage: 'Настройки' },
  help: { id: 'sidebar.help', defaultMessage: 'Помощь' },
  loadFailed: { id: 'sidebar.loadFailed', defaultMessage: 'Не удалось загрузить календари' },
  retry: { id: 'sidebar.retry', defaultMessage: 'Повторить' },

  personalGroup: { id: 'sidebar.personalGroup', defaultMessage: 'Личные' },
  sharedGroup: { id: 'sidebar.sharedGroup', defaultMessage: 'Общие' },
  lockedGroup: { id: 'sidebar.lockedGroup', defaultMessage: 'Из других сервисов' },
  holidaysGroup: { id: 'sidebar.holidaysGroup', defaultMessage: 'События' },
  addCalendar: { id: 'sidebar.addCalendar', defaultMessage: 'Добавить календарь: {group}' },
  editCalendar: { id: 'sidebar.editCalendar', defaultMessage: 'Настроить календарь «{title}»' },
  shareCalendar: { id: 'sidebar.shareCalendar', defaultMessage: 'Поделиться календарём «{title}»' },

  promoTitle: { id: 'sidebar.promoTitle', defaultMessage: 'Праздники, спорт, именины и{nbsp}другое' },
  promoText: { id: 'sidebar.promoText', defaultMessage: 'Интересные вам события появятся в{nbsp}Календаре' },
  promoAdd: { id: 'sidebar.promoAdd', defaultMessage: 'Подключить' },

  offeredOne: { id: 'sidebar.offeredOne', defaultMessage: 'Новый календарь' },
  offeredMany: { id: 'sidebar.offeredMany', defaultMessage: 'Новые календари' },
  accept: { id: 'sidebar.accept', defaultMessage: 'Принять' },
  decline: { id: 'sidebar.decline', defaultMessage: 'Отклонить' },
  toAccept: { id: 'sidebar.toAccept', defaultMessage: 'принять' },
  toDecline: { id: 'sidebar.toDecline', defaultMessage: 'отклонить' },
  selectCalendar: { id: 'sidebar.selectCalendar', defaultMessage: 'Выберите календарь, чтобы {reaction}' },
  offersWriting: { id: 'sidebar.offersWriting', defaultMessage: 'Предлагает вам доступ к календарю:' },
  offersReading: {
    id: 'sidebar.offersReading',
    defaultMessage: 'Предлагает вам доступ на просмотр событий в календаре:',
  },

  shareTitle: { id: 'sidebar.shareTitle', defaultMessage: 'Совместный доступ' },
  shareByLink: { id: 'sidebar.shareByLink', defaultMessage: 'Доступ по ссылке' },
  shareHint: {
    id: 'sidebar.shareHint',
    defaultMessage: 'Участники смогут просматривать ваше расписание по ссылке',
  },
  shareLink: { id: 'sidebar.shareLink', defaultMessage: 'Ссылка на календарь' },
  copy: { id: 'sidebar.copy', defaultMessage: 'Скопировать' },
} as const;
