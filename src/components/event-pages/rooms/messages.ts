const text = (id: string, defaultMessage: string) => ({ id: `confrooms.${id}`, defaultMessage });

export const messages = {
  specify: text('specify', 'Укажите'),
  or: text('or', 'или'),
  place: text('place', 'место'),
  confroom: text('confroom', 'переговорную'),
  specifyConfroom: text('specifyConfroom', 'Укажите переговорную'),
  notLoaded: text('notLoaded', 'Не удалось загрузить переговорные.{lsep}Попробуйте открыть позже'),
  busySomeDays: text('busySomeDays', '{length} {confroomsBusy} в некоторые дни.'),
  someDaysOne: text('someDaysOne', 'переговорная занята'),
  someDaysFew: text('someDaysFew', 'переговорные заняты'),
  someDaysMany: text('someDaysMany', 'переговорных занято'),
  freeDatesOnly: text('freeDatesOnly', 'Вы забронируете {object} на свободные даты'),
  her: text('her', 'её'),
  them: text('them', 'их'),
  busyAndPartiallyFree: text(
    'busyAndPartiallyFree',
    'Среди выбранных переговорных есть занятая и частично занятая. Выберите другое время или переговорные',
  ),

  plannerTitle: text('plannerTitle', 'Переговорные'),
  plannerDone: text('plannerDone', 'Готово'),
  plannerFailed: text('plannerFailed', 'Технический сбой'),
  plannerFailedText: text(
    'plannerFailedText',
    'Знаем о проблеме и уже чиним.{lsep}Обновите страницу или попробуйте позже',
  ),
  plannerRetry: text('plannerRetry', 'Повторить'),
  emailCopied: text('emailCopied', 'Адрес скопирован'),
  emailNotCopied: text('emailNotCopied', 'Не удалось скопировать адрес'),

  creating: text('creating', 'Событие создаётся'),
  created: text('created', 'Событие создано'),
  createInPast: text('createInPast', 'Переговорную можно указать только для будущих встреч'),
  editing: text('editing', 'Событие изменяется'),
  edited: text('edited', 'Событие изменено'),
  editInPast: text('editInPast', 'Прошедшую встречу редактировать не{nbsp}получится'),
  cancelling: text('cancelling', 'Событие отменяется'),
  cancelled: text('cancelled', 'Событие отменено'),
  cancelInPast: text('cancelInPast', 'Прошедшую встречу удалить не{nbsp}получится'),
  seriesCancelled: text('seriesCancelled', 'Серия событий отменена'),
  refreshing: text('refreshing', 'Обновление событий'),

  formFailed: text('formFailed', 'Уже чиним'),
  formFailedText: text(
    'formFailedText',
    'Мы заметили проблему и решаем её.{lsep}Попробуйте открыть форму позже',
  ),
  closeForm: text('closeForm', 'Закрыть форму'),
} as const;
