/*
 * Texts for the planner's offline stub and for the note that tells whose busy times are still
 * missing.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('confroomsPlanner', {
  noNetwork: 'Не удалось загрузить переговорные',
  noNetworkText: 'Проверьте подключение и попробуйте ещё раз',
  freeBusyMissing: 'Занятость участников ещё не загрузилась',
  roomTimesMissing: 'Занятость переговорных ещё не загрузилась',
  allTimesMissing: 'Занятость участников и переговорных ещё не загрузилась',
});
