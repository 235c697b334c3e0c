/*
 * Holds the texts about meeting rooms that are busy or failed to load.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * The three busy forms have no number in them because describeBusyConfrooms puts it in front. The
 * last of the busyConfroom pair fits several rooms; either one fills the {busyConfroom}
 * placeholder.
 */
export const messages = defineMessages('confrooms', {
  seriesFailed: 'Технический сбой. Попробуйте позже',
  overlapsFailed: 'Расписание переговорной не загрузилось.\nВыберите другую или попробуйте позже',
  busyOne: 'переговорная занята, выберите другую',
  busyFew: 'переговорные заняты, выберите другие',
  busyMany: 'переговорных занято, выберите другие',
  removeToChangeOrganizer: 'Чтобы сменить организатора, удалите {busyConfroom}',
  busyConfroom: 'занятую переговорную',
  busyConfrooms: 'занятые переговорные',
  organizerNotChanged: 'Не удалось сменить организатора',
});
