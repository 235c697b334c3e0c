/*
 * Maps the toolbar's icon names to the URLs of bundled SVG files, and turns a name into the path
 * that is handed to the native side. The theme is read once, as the module loads, so the icons
 * that have a dark variant are settled then. The `?no-inline` imports matter: they yield file
 * URLs, not data URIs, and only a file URL holds a path to cut out.
 */
import { superappConfig, ThemeAppearance } from '@/config';
import agenda from './icons/agenda.svg?no-inline';
import arrowDown from './icons/arrowDown.svg?no-inline';
import arrowUp from './icons/arrowUp.svg?no-inline';
import cake from './icons/cake.svg?no-inline';
import calendar from './icons/calendar.svg?no-inline';
import day from './icons/day.svg?no-inline';
import delivery from './icons/delivery.svg?no-inline';
import draft from './icons/draft.svg?no-inline';
import inbox from './icons/inbox.svg?no-inline';
import infoOutline24 from './icons/infoOutline24.svg?no-inline';
import letter from './icons/letter.svg?no-inline';
import navMenu from './icons/navMenu.svg?no-inline';
import navMenuDark from './icons/navMenuDark.svg?no-inline';
import settings from './icons/settings.svg?no-inline';
import settingsDark from './icons/settingsDark.svg?no-inline';
import starsOutline24 from './icons/starsOutline24.svg?no-inline';
import updates from './icons/updates.svg?no-inline';
import year from './icons/year.svg?no-inline';

const isDark = superappConfig.SUPERAPP_THEME === ThemeAppearance.dark;

const ICON_URLS = {
  day,
  agenda,
  calendar,
  nav_menu: isDark ? navMenuDark : navMenu,
  settings: isDark ? settingsDark : settings,
  inbox,
  arrowUp,
  arrowDown,
  updates,
  delivery,
  letter,
  draft,
  info: infoOutline24,
  stars: starsOutline24,
  cake,
  year,
};

export type ToolbarIconName = keyof typeof ICON_URLS;

/** The native side looks for the file in its own copy of the bundle, from "static" on. */
export function getIconPath(name: ToolbarIconName): string {
  const url = ICON_URLS[name];
  // Without "static" in the URL `indexOf` gives -1, and `slice(-1)` would keep just the last
  // character; the clamp to 0 keeps the whole URL instead. "/app/static/day.svg" becomes
  // "static/day.svg".
  return url.slice(Math.max(url.indexOf('static'), 0)).trim();
}
