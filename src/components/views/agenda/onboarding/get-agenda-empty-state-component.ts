/*
 * Maps a variant name to the onboarding screen for an empty week. Each screen's module is imported
 * inside the lazy wrapper's callback, not along with this function.
 */
import { type LazyComponent, lazyComponent } from '@/shell/lazy';
import type { OnboardingProps } from './onboarding-props';

export function getAgendaEmptyStateComponent(variant: string): LazyComponent<OnboardingProps> {
  switch (variant) {
    case 'AgendaA':
      return lazyComponent(async () => (await import('./grid-onboarding')).NeutralGridOnboarding);
    case 'AgendaB':
      return lazyComponent(async () => (await import('./grid-onboarding')).TintedGridOnboarding);
    case 'AgendaC':
      return lazyComponent(async () => (await import('./picture-onboarding')).PictureOnboarding);
    // An unknown or misspelt name ends here as well, so any string gives a component.
    default:
      return lazyComponent(async () => (await import('./base-onboarding')).BaseOnboarding);
  }
}
