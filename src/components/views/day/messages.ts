import type { Message } from '@/foundation/messages';

export const messages = {
  onboardingA: { id: 'day.onboardingA', defaultMessage: 'Нажмите, чтобы создать{lsep}новое событие' },
  onboardingB: {
    id: 'day.onboardingB',
    defaultMessage: '⭐\uFE0F Нажмите, чтобы создать{lsep}новое событие',
  },
} satisfies Record<string, Message>;
