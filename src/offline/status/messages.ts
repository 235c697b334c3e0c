export const messages = {
  databaseError: { id: '4amCWQ==', defaultMessage: 'Ошибка при обращении к локальному хранилищу' },
  offlineReady: { id: 'hmsS3Q==', defaultMessage: 'Календарь готов к использованию без интернета' },
  syncSuccess: { id: 'Ov/JMg==', defaultMessage: 'Локальные изменения успешно синхронизированы' },
  syncFailure: {
    id: 'xO1Yfg==',
    defaultMessage: 'Не получилось синхронизировать локальные изменения с сервером',
  },
};
