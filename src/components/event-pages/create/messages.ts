export const messages = {
  noNetwork: {
    id: 'createEvent.noNetwork',
    defaultMessage: 'Подключитесь к интернету, чтобы сохранить событие',
  },
  copyIncomplete: {
    id: 'createEvent.copyIncomplete',
    defaultMessage: 'Событие скопировано не полностью',
  },
  failed: { id: 'createEvent.failed', defaultMessage: 'Не смогли сохранить событие' },
} as const;
