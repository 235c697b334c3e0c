/*
 * Defines the Russian texts for the settings title and the back button.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('settings', {
  title: 'Настройки',
  back: 'Назад',
});
