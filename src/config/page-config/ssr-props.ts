import { isPlainObject } from '@/foundation/guards';
import { getSsrData } from '@/foundation/page';

export interface ThemeInfo {
  themeId?: string;
  isDarkTheme?: boolean;
  isThemeInWhitelist?: boolean;
  THEMES_ENABLED?: boolean;
}

/** The part of the server-rendered props that several folders read; the page framework knows the rest. */
export interface SsrProps extends Record<string, unknown> {
  isBraldenSuperapp?: boolean;
  themeInfo?: ThemeInfo;
  /** Names of the user's helper flags, by their indexes on the server. */
  flags?: Readonly<Record<string, string>>;
  user?: { activeEmail?: string };
  /** Opens a calendar that was shared by a link. */
  token?: string;
  currentUserRegion?: { regionId?: number | string; timezoneOffsetInSeconds?: number };
}

/** Nothing when the document has no such data, or broken data. */
export function getSsrProps(): SsrProps | undefined {
  const { props } = getSsrData('__SSR_DATA__').data;
  return isPlainObject(props) ? props : undefined;
}
