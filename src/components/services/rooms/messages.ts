/**
 * Holds the Russian texts about meeting rooms that are busy or whose data did not load. The three
 * busy forms have no number, since the caller puts the count before them. busyConfroom and
 * busyConfrooms are in the accusative because they fill the {busyConfroom} slot of
 * removeToChangeOrganizer.
 */
export const messages = {
  seriesFailed: { id: 'confrooms.seriesFailed', defaultMessage: 'Технический сбой. Попробуйте позже' },
  overlapsFailed: {
    id: 'confrooms.overlapsFailed',
    defaultMessage: 'Расписание переговорной не загрузилось.\nВыберите другую или попробуйте позже',
  },
  busyOne: { id: 'confrooms.busyOne', defaultMessage: 'переговорная занята, выберите другую' },
  busyFew: { id: 'confrooms.busyFew', defaultMessage: 'переговорные заняты, выберите другие' },
  busyMany: { id: 'confrooms.busyMany', defaultMessage: 'переговорных занято, выберите другие' },
  removeToChangeOrganizer: {
    id: 'confrooms.removeToChangeOrganizer',
    defaultMessage: 'Чтобы сменить организатора, удалите {busyConfroom}',
  },
  busyConfroom: { id: 'confrooms.busyConfroom', defaultMessage: 'занятую переговорную' },
  busyConfrooms: { id: 'confrooms.busyConfrooms', defaultMessage: 'занятые переговорные' },
  organizerNotChanged: {
    id: 'confrooms.organizerNotChanged',
    defaultMessage: 'Не удалось сменить организатора',
  },
} as const;
