export const messages = {
  noNetwork: {
    id: 'createEvent.noNetwork',
    defaultMessage: 'Подключитесь к интернету, чтобы сохранить событие',
  },
  failed: { id: 'createEvent.failed', defaultMessage: 'Не смогли сохранить событие' },
} as const;
