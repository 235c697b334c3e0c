/*
 * Maps the configured type to a bar and its style sheet, and mounts the pair into elements that
 * the page must already contain. The styles are imported as text, so the sheet of the chosen type
 * alone is put to use.
 */
import type { ReactElement } from 'react';
import { createRoot } from 'react-dom/client';
import type { OfflineIdentifierType } from '@/config';
import offlineIdentifierFloatingStyles from './floating-styles.css?inline';
import { TopFloatingDesktop } from './top-floating-desktop';
import { TopHiding } from './top-hiding';
import offlineIdentifierTopStyles from './top-styles.css?inline';

const OFFLINE_IDENTIFIER_STYLES_ID = '__offline-identifier-styles__';

const kinds: Record<OfflineIdentifierType, { bar: ReactElement; styles: string }> = {
  'hiding-auto-idle': { bar: <TopHiding withAutoIdle />, styles: offlineIdentifierTopStyles },
  'hiding-net-search': { bar: <TopHiding withNetSearch />, styles: offlineIdentifierTopStyles },
  'hiding-auto-idle-net-search': {
    bar: <TopHiding withAutoIdle withNetSearch />,
    styles: offlineIdentifierTopStyles,
  },
  floating: { bar: <TopFloatingDesktop />, styles: offlineIdentifierFloatingStyles },
};

/** In a root of its own: the bar stands outside the app, and outlives its failures. */
export function renderOfflineIdentifier(type: OfflineIdentifierType): void {
  const root = document.getElementById('offline-identifier-root');
  const style = document.getElementById(OFFLINE_IDENTIFIER_STYLES_ID);
  // Both elements are needed: if either is absent, nothing is mounted and no error is raised.
  if (!root || !style) return;
  style.textContent = kinds[type].styles;
  createRoot(root).render(kinds[type].bar);
}
