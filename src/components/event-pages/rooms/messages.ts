/*
 * Holds the texts of the room field, the planner panel, the booking actions and the failure stubs,
 * under the `confrooms` key. The planner's network and loading notes have their own set beside its
 * code.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * Names in braces are filled in by `formatMessage`, so a translation must keep them. The One, Few
 * and Many texts follow the Russian plural: 1 переговорная занята, 2 переговорные заняты, 5
 * переговорных занято. `her` and `them` have the case that `{object}` needs in `freeDatesOnly`.
 */
export const messages = defineMessages('confrooms', {
  specify: 'Укажите',
  or: 'или',
  place: 'место',
  confroom: 'переговорную',
  specifyConfroom: 'Укажите переговорную',
  notLoaded: 'Не удалось загрузить переговорные.{lsep}Попробуйте открыть позже',
  busySomeDays: '{length} {confroomsBusy} в некоторые дни.',
  someDaysOne: 'переговорная занята',
  someDaysFew: 'переговорные заняты',
  someDaysMany: 'переговорных занято',
  freeDatesOnly: 'Вы забронируете {object} на свободные даты',
  her: 'её',
  them: 'их',
  busyAndPartiallyFree:
    'Среди выбранных переговорных есть занятая и частично занятая. Выберите другое время или переговорные',

  plannerTitle: 'Переговорные',
  plannerDone: 'Готово',
  plannerFailed: 'Технический сбой',
  plannerFailedText: 'Знаем о проблеме и уже чиним.{lsep}Обновите страницу или попробуйте позже',
  plannerRetry: 'Повторить',
  emailCopied: 'Адрес скопирован',
  emailNotCopied: 'Не удалось скопировать адрес',

  creating: 'Событие создаётся',
  created: 'Событие создано',
  createInPast: 'Переговорную можно указать только для будущих встреч',
  editing: 'Событие изменяется',
  edited: 'Событие изменено',
  editInPast: 'Прошедшую встречу редактировать не{nbsp}получится',
  cancelling: 'Событие отменяется',
  cancelled: 'Событие отменено',
  cancelInPast: 'Прошедшую встречу удалить не{nbsp}получится',
  seriesCancelled: 'Серия событий отменена',
  refreshing: 'Обновление событий',

  formFailed: 'Уже чиним',
  formFailedText: 'Мы заметили проблему и решаем её.{lsep}Попробуйте открыть форму позже',
  closeForm: 'Закрыть форму',
});
