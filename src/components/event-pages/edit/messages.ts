/*
 * Holds the Russian texts of the edit page, from failed loads and saves to the names of its
 * actions, under one namespace.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * Names in braces are filled in by whoever formats the text and have to stay as they are. {titles}
 * follows its word without a space, so its value must bring its own separator.
 */
export const messages = defineMessages('editEvent', {
  loadFailed: 'Не удалось загрузить событие',
  loadFailedHint: 'Проверьте подключение и попробуйте ещё раз',
  retry: 'Повторить',

  gone: 'Возможно, событие удалили или закрыли к нему доступ. Если текст нужен, скопируйте его',
  changedSince: 'Сохранено не всё: событие с тех пор изменили',
  joined: 'Сохранено, но время изменили и другие',
  maybeSaved: 'Возможно, сервер уже сохранил изменения',
  moreChanged: 'Возможно, изменились и другие события серии: на первое сохранение сервер не ответил',
  deleteNoNetwork: 'Подключитесь к интернету, чтобы удалить событие',
  deletedNothing: 'Не удалено{titles}. С тех пор это изменили',
  deleteFailed: 'Не смогли удалить событие',

  edit: 'Редактировать',
  editInIntranet: 'Редактировать в Интранете',
  notInIntranet: 'Cобытие не найдено в Интранете',
  intranetFailed: 'Не удалось загрузить информацию о событии',
  intranetOnComputer: 'Изменять и удалять события из Интранета можно только на компьютере',

  sendToAll: 'Написать всем',
  moreParams: 'Больше параметров',
  copy: 'Копировать событие',
  spam: 'Спам',
  delete: 'Удалить',

  atThisTime: 'В{nbsp}это{nbsp}время',
  calendar: 'календарь',
  andMore: 'и ещё{nbsp}{length}',
});
