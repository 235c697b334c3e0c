/*
 * Holds the Russian texts of the grid. Names in braces are places for values, and the word for
 * hour has three forms, as in 1 час, 2 часа, 5 часов.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('grid', {
  allDay: 'Весь день',
  until: 'до {to}',
  moreFullDayEvents: 'Показать события на весь день: ещё {count}',
  tentative: 'под вопросом',
  needsAction: 'без ответа',
  declined: 'отклонено',
  hoverCreate: 'Создать',
  hoverEvent: 'событие',
  minutes: '{minutes} минут',
  hoursAndMinutes: '{hours} ч. {minutes} мин.',
  hourOne: 'час',
  hourFew: 'часа',
  hourMany: 'часов',
});
