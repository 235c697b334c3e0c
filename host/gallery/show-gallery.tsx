/*
 * Starts the gallery page: settles light or dark, then renders into the element with id gallery,
 * or does nothing if it is absent.
 */
import { createRoot } from 'react-dom/client';
import { setAppearance } from '@/ui/theme';
import { Gallery } from './gallery';

/**
 * A non-empty parameter wins over the system: ?appearance=dark is dark, any other value is light,
 * and an empty one falls back to the system's preference.
 */
function isDarkWanted(): boolean {
  const appearance = new URLSearchParams(location.search).get('appearance');
  return appearance ? appearance === 'dark' : matchMedia('(prefers-color-scheme: dark)').matches;
}

export async function showGallery(): Promise<void> {
  // Awaited before rendering, so the first paint already has its colours.
  await setAppearance(isDarkWanted() ? 'dark' : 'light');
  const root = document.getElementById('gallery');
  if (root) createRoot(root).render(<Gallery />);
}
