export const messages = {
  databaseError: { id: '4amCWQ==', defaultMessage: 'Ошибка при обращении к локальному хранилищу' },
  offlineReady: { id: 'hmsS3Q==', defaultMessage: 'Календарь готов к использованию без интернета' },
  syncSuccess: { id: 'Ov/JMg==', defaultMessage: 'Локальные изменения успешно синхронизированы' },
  syncFailure: {
    id: 'xO1Yfg==',
    defaultMessage: 'Не получилось синхронизировать локальные изменения с сервером',
  },
  willBeSent: {
    id: 'offline.willBeSent',
    defaultMessage: 'Они сохранены на устройстве и отправятся, когда появится связь',
  },
  notTaken: {
    id: 'offline.notTaken',
    defaultMessage: 'Сервер пока не принимает изменения{titles}. Они сохранены на этом устройстве',
  },
  refused: { id: 'offline.refused', defaultMessage: 'Сервер отклонил изменения{titles}. Они отменены' },
  giveUp: { id: 'offline.giveUp', defaultMessage: 'Не сохранять' },
  confirmGivingUp: {
    id: 'offline.confirmGivingUp',
    defaultMessage: 'Не сохранять изменения{titles}? Вернуть их будет нельзя',
  },
};
