/** Texts that a host cannot replace. */
export const messages = {
  busy: 'Занято: ',
  organizer: 'Организатор:',
  // The number stands inside the sentence, so this entry is a function, to be called with the
  // limit in days: 30 gives "только на 30 дней".
  daysLimit: (days: number) =>
    `Для этой переговорной можно создавать повторяющиеся встречи только на ${days} дней — потом их нужно продлевать`,
  copyEmail: 'Скопировать адрес',
  office: 'Офис',
  location: 'Локация',
  confrooms: 'Переговорные',
  confroomBusy: 'занята',
  confroomPartiallyFree: 'занята в некоторые дни',
  retry: 'Повторить',
  timeline: 'Занятость',
  eventTime: 'Время встречи',
  emptyTimeline: 'Выберите переговорную, чтобы увидеть, когда она свободна',
} as const;
