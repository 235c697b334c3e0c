/*
 * Defines the survey's texts under `survey`: the frame's title.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('survey', {
  frameTitle: 'Опрос',
});
