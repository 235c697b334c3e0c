export const messages = {
  appearance: { id: 'settings.appearance', defaultMessage: 'Внешний вид' },
  appearanceDescription: { id: 'settings.appearanceDescription', defaultMessage: 'Темы оформления' },
  general: { id: 'settings.general', defaultMessage: 'Основные' },
  generalDescription: {
    id: 'settings.generalDescription',
    defaultMessage: 'Занятость, часовой пояс, рабочие часы, события',
  },
  publicCalendars: { id: 'settings.publicCalendars', defaultMessage: 'Интересные события' },
  publicCalendarsDescription: {
    id: 'settings.publicCalendarsDescription',
    defaultMessage: 'Праздники, спорт, именины и другое',
  },
  timezone: { id: 'settings.timezone', defaultMessage: 'Часовой пояс' },
  feedback: { id: 'settings.feedback', defaultMessage: 'Обратная связь' },
  sendLogs: { id: 'settings.sendLogs', defaultMessage: 'Сохранить логи' },
  help: { id: 'settings.help', defaultMessage: 'Помощь' },
} as const;
