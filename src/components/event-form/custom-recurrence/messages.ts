/*
 * Holds the Russian texts of the custom recurrence editor under the name `customRecurrence`. The
 * weekday buttons look up their captions by weekday code, so the keys MO to SU must match the
 * codes in WEEKDAYS; `{day}` in a text is filled in by whoever formats it.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('customRecurrence', {
  title: 'Настройки повторов',
  repeat: 'Повторять',
  everyFeminine: 'каждую',
  everyMasculine: 'каждый',
  until: 'до',

  DAILY: 'день',
  WEEKLY: 'неделю',
  MONTHLY: 'месяц',
  YEARLY: 'год',

  COUNT: 'раз',
  DATE: 'даты',
  INFINITY: 'бесконечности',

  MO: 'Пн',
  TU: 'Вт',
  WE: 'Ср',
  TH: 'Чт',
  FR: 'Пт',
  SA: 'Сб',
  SU: 'Вс',

  onMonthDay: 'Каждое {day} число',
  onChosenDays: 'Каждое выбранное число',

  result: 'Событие повторится:',
  bothMissing: 'Выберите периодичность и ограничение количества раз повтора',
  intervalMissing: 'Выберите периодичность повтора',
  countMissing: 'Выберите ограничение количества раз повтора',

  save: 'Сохранить',
  cancel: 'Отмена',
  reset: 'Удалить повтор',

  intervalLabel: 'Периодичность',
  freqLabel: 'Единица повтора',
  countLabel: 'Количество повторов',
  untilLabel: 'Окончание повторов',
});
