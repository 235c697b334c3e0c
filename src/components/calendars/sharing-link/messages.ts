export const messages = {
  noNetwork: {
    id: 'sharingLink.noNetwork',
    defaultMessage: 'Подключитесь к интернету, чтобы поделиться календарем',
  },
  failed: { id: 'sharingLink.failed', defaultMessage: 'Не смогли создать ссылку для совместного доступа' },
  question: {
    id: 'sharingLink.question',
    defaultMessage: 'Вы действительно хотите отключить доступ по ссылке?',
  },
  warning: {
    id: 'sharingLink.warning',
    defaultMessage:
      'После отключения это расписание перестанет быть доступным для пользователей, у которых была ссылка',
  },
  turnOff: { id: 'sharingLink.turnOff', defaultMessage: 'Отключить' },
  keep: { id: 'sharingLink.keep', defaultMessage: 'Не отключать' },
} as const;
