/*
 * Holds the Russian texts for the toasts about syncing and the local storage. Those that tell what
 * became of changes leave room for the titles of the events concerned.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * No space or colon stands before {titles}, since what is filled in brings its own: for «Ужин» the
 * refusal reads 'изменения: «Ужин».'. A space added here would show up doubled, or stray where
 * there are no titles. {calendar} in 'moved' is filled separately, with the title of the calendar
 * that has the events now.
 */
export const messages = {
  ...defineMessages('offline', {
    willBeSent: 'Они сохранены на устройстве и отправятся, когда появится связь',
    notTaken: 'Сервер пока не принимает изменения{titles}. Они сохранены на этом устройстве',
    refused: 'Сервер отклонил изменения{titles}. Они отменены',
    askedAnew: 'Событие перенесли{titles}. Ответьте на приглашение ещё раз',
    answered: 'Ваш ответ изменили на другом устройстве{titles}',
    givenWay: 'Сохранено не всё{titles}. С тех пор это изменили',
    joined: 'Сохранено, но время изменили и другие{titles}',
    kept: 'Не удалено{titles}. С тех пор это изменили',
    gone: 'Событие удалили или закрыли к нему доступ{titles}',
    moved: 'Календарь удалили или закрыли к нему доступ. Сохранили в «{calendar}»{titles}',
    copyText: 'Скопировать текст',
    textCopied: 'Текст скопирован',
    textNotCopied: 'Не удалось скопировать текст',
    giveUp: 'Не сохранять',
    confirmGivingUp: 'Не сохранять изменения{titles}? Вернуть их будет нельзя',
    confirmGivingUpUnsure:
      'Не сохранять изменения{titles}? Вернуть их будет нельзя. Если сервер их уже получил, они останутся',
  }),
  databaseError: { id: '4amCWQ==', defaultMessage: 'Ошибка при обращении к локальному хранилищу' },
  offlineReady: { id: 'hmsS3Q==', defaultMessage: 'Календарь готов к использованию без интернета' },
  syncSuccess: { id: 'Ov/JMg==', defaultMessage: 'Локальные изменения успешно синхронизированы' },
  syncFailure: {
    id: 'xO1Yfg==',
    defaultMessage: 'Не получилось синхронизировать локальные изменения с сервером',
  },
};
