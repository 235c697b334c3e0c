export const messages = {
  failed: { id: 'catalog.failed', defaultMessage: 'Не удалось открыть события' },
  retry: { id: 'catalog.retry', defaultMessage: 'Попробовать снова' },
  save: { id: 'catalog.save', defaultMessage: 'Сохранить' },
  skip: { id: 'catalog.skip', defaultMessage: 'Пропустить' },
  cancel: { id: 'catalog.cancel', defaultMessage: 'Отменить' },
} as const;
