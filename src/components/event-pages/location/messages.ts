/*
 * Holds the texts of the place row: label, placeholder, map link.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('eventLocation', {
  placeholder: 'Укажите место',
  showOnMap: 'Показать на карте',
  label: 'Место',
});
