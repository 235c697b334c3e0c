export const messages = {
  pageText: {
    id: 'tutorial.pageText',
    defaultMessage: 'Выберите интересные события, чтобы их не пропустить.',
  },
  popupText: { id: 'w7qlGA==', defaultMessage: 'Выберите интересные вам события:' },
  save: { id: 'Kt5WCw==', defaultMessage: 'Сохранить' },
  cancel: { id: 'Ylb4Vg==', defaultMessage: 'Отменить' },
  skip: { id: 'tutorial.skip', defaultMessage: 'Пропустить' },
  empty: { id: 'tutorial.empty', defaultMessage: 'Не удалось открыть события' },
  retry: { id: 'tutorial.retry', defaultMessage: 'Попробовать снова' },
} as const;
