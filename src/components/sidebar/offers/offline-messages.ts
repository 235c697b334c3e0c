/*
 * Holds the texts for calendars accepted while offline.
 */
import { defineMessages } from '@/foundation/messages';

/**
 * Wording for one and for several calendars is kept apart.
 */
export const messages = defineMessages('reactions', {
  addedOffline: '{added}. Вы сможете увидеть события из {from}, когда восстановится соединение',
  addedOne: 'Календарь добавлен',
  addedSeveral: 'Календари добавлены',
  fromOne: 'нового календаря',
  fromSeveral: 'новых календарей',
});
