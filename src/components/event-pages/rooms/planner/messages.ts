import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('confroomsPlanner', {
  noNetwork: 'Не удалось загрузить переговорные',
  noNetworkText: 'Проверьте подключение и попробуйте ещё раз',
  freeBusyMissing: 'Занятость участников ещё не загрузилась',
});
