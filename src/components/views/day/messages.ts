/*
 * Two wordings of one hint, the second with a star in front.
 */
import { defineMessages } from '@/foundation/messages';

export const messages = defineMessages('day', {
  onboardingA: 'Нажмите, чтобы создать{lsep}новое событие',
  onboardingB: '⭐\uFE0F Нажмите, чтобы создать{lsep}новое событие',
});
