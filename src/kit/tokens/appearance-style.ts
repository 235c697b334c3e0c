import type { KitAppearance } from '../platform/kit-config';
import dark from './dark.css?inline';

/**
 * Puts the whole page into one appearance: the text of a style sheet that comes after the kit's own.
 * That one is light by itself, so nothing is to be added then.
 */
export function getAppearanceStyle(appearance: KitAppearance): string {
  return appearance === 'dark' ? `:root${dark.slice(dark.indexOf('{'))}` : '';
}
