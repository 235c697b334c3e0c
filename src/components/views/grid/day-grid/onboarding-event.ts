import { calendarColorTokens } from '@/components/event-colors';

export const ONBOARDING_EVENT_URI = 'onboardingEvent';
export const ONBOARDING_CARD_BACKGROUND = calendarColorTokens.backgroundLightSkyTintAlpha20;

export function isOnboardingEventUri(uri: string): boolean {
  return uri === ONBOARDING_EVENT_URI;
}

/** The uid of the onboarding event is the name of its variant. */
export function isDayAVariant(uid: string): boolean {
  return uid === 'DayA';
}
