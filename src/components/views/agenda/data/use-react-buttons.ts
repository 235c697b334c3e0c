import { lazyComponent } from '@/shell/lazy';

/** The component that screens hand to the list. Most weeks hold no invitation, so it comes with the first. */
export const useReactButtons = lazyComponent(async () => (await import('./react-buttons')).ReactButtons);
