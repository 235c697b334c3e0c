export const messages = {
  title: { id: 'alternativeTime.title', defaultMessage: 'Предложение о переносе события' },
  original: { id: 'alternativeTime.original', defaultMessage: 'Исходное время' },
  proposed: { id: 'alternativeTime.proposed', defaultMessage: 'Предложенное время' },
  reason: { id: 'alternativeTime.reason', defaultMessage: 'Причина изменения события' },
  tooLong: { id: 'alternativeTime.tooLong', defaultMessage: 'Превышено количество символов' },
  send: { id: 'alternativeTime.send', defaultMessage: 'Отправить' },
  sent: { id: 'alternativeTime.sent', defaultMessage: 'Предложение о переносе отправлено организатору' },
  offline: {
    id: 'alternativeTime.offline',
    defaultMessage: 'Подключитесь к интернету, чтобы предложить другое время',
  },
  failed: { id: 'alternativeTime.failed', defaultMessage: 'Не удалось отправить предложение о переносе' },
} as const;
