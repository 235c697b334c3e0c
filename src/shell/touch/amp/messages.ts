export const messages = {
  loadFailed: { id: 'ampEvent.loadFailed', defaultMessage: 'Не удалось загрузить событие' },
} as const;
