import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('confroomsPlanner', {
  freeBusyMissing: 'Занятость участников ещё не загрузилась',
});
