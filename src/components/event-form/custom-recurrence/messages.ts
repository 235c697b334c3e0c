export const messages = {
  title: { id: 'customRecurrence.title', defaultMessage: 'Настройки повторов' },
  repeat: { id: 'customRecurrence.repeat', defaultMessage: 'Повторять' },
  everyFeminine: { id: 'customRecurrence.everyFeminine', defaultMessage: 'каждую' },
  everyMasculine: { id: 'customRecurrence.everyMasculine', defaultMessage: 'каждый' },
  until: { id: 'customRecurrence.until', defaultMessage: 'до' },

  DAILY: { id: 'customRecurrence.day', defaultMessage: 'день' },
  WEEKLY: { id: 'customRecurrence.week', defaultMessage: 'неделю' },
  MONTHLY: { id: 'customRecurrence.month', defaultMessage: 'месяц' },
  YEARLY: { id: 'customRecurrence.year', defaultMessage: 'год' },

  COUNT: { id: 'customRecurrence.untilCount', defaultMessage: 'раз' },
  DATE: { id: 'customRecurrence.untilDate', defaultMessage: 'даты' },
  INFINITY: { id: 'customRecurrence.untilInfinity', defaultMessage: 'бесконечности' },

  MO: { id: 'customRecurrence.monday', defaultMessage: 'Пн' },
  TU: { id: 'customRecurrence.tuesday', defaultMessage: 'Вт' },
  WE: { id: 'customRecurrence.wednesday', defaultMessage: 'Ср' },
  TH: { id: 'customRecurrence.thursday', defaultMessage: 'Чт' },
  FR: { id: 'customRecurrence.friday', defaultMessage: 'Пт' },
  SA: { id: 'customRecurrence.saturday', defaultMessage: 'Сб' },
  SU: { id: 'customRecurrence.sunday', defaultMessage: 'Вс' },

  onMonthDay: { id: 'customRecurrence.onMonthDay', defaultMessage: 'Каждое {day} число' },
  onChosenDays: { id: 'customRecurrence.onChosenDays', defaultMessage: 'Каждое выбранное число' },

  result: { id: 'customRecurrence.result', defaultMessage: 'Событие повторится:' },
  bothMissing: {
    id: 'customRecurrence.bothMissing',
    defaultMessage: 'Выберите периодичность и ограничение количества раз повтора',
  },
  intervalMissing: {
    id: 'customRecurrence.intervalMissing',
    defaultMessage: 'Выберите периодичность повтора',
  },
  countMissing: {
    id: 'customRecurrence.countMissing',
    defaultMessage: 'Выберите ограничение количества раз повтора',
  },

  save: { id: 'customRecurrence.save', defaultMessage: 'Сохранить' },
  cancel: { id: 'customRecurrence.cancel', defaultMessage: 'Отмена' },
  reset: { id: 'customRecurrence.reset', defaultMessage: 'Удалить повтор' },

  intervalLabel: { id: 'customRecurrence.intervalLabel', defaultMessage: 'Периодичность' },
  freqLabel: { id: 'customRecurrence.freqLabel', defaultMessage: 'Единица повтора' },
  countLabel: { id: 'customRecurrence.countLabel', defaultMessage: 'Количество повторов' },
  untilLabel: { id: 'customRecurrence.untilLabel', defaultMessage: 'Окончание повторов' },
} as const;
