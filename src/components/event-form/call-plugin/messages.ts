/*
 * Texts for the video-call popup's heading and close button.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('callPlugin', {
  title: 'Встреча в TrueConf',
  close: 'Закрыть',
});
