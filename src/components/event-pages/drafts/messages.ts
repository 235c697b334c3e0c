/*
 * Holds the user-facing texts of the drafts under the `drafts` name; in `until`, `{to}` is a
 * placeholder for a value given at formatting.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('drafts', {
  saved: 'Черновик сохранен',
  savedWithoutFiles: 'Черновик сохранен без файлов, которые не загрузились',
  deleted: 'Черновик удален',
  notSaved: 'Не смогли сохранить черновик',
  notDeleted: 'Не смогли удалить черновик',

  pageTitle: 'Черновики',
  empty: 'Здесь будут ваши черновики событий',
  goToCalendar: 'Перейти в календарь',
  until: 'до {to}',
  inCall: 'в звонке',
  fullDay: 'Весь день',
});
