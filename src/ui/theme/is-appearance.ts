/*
 * Narrows an unknown value to ThemeAppearance; anything but light or dark fails.
 */
import { ThemeAppearance } from '@/config';

export function isAppearance(value: unknown): value is ThemeAppearance {
  return value === ThemeAppearance.light || value === ThemeAppearance.dark;
}
