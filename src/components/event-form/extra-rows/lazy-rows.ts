import { lazyComponent } from '@/shell/lazy';

// Few events have these rows, and the rules for phone numbers outweigh all other rows together.
export const Phone = lazyComponent(async () => (await import('./phone')).Phone);
export const RedirectToMLPageButton = lazyComponent(
  async () => (await import('./redirect-to-ml-page-button')).RedirectToMLPageButton,
);
export const SpecProjectLinkField = lazyComponent(
  async () => (await import('./spec-project-link-field')).SpecProjectLinkField,
);
