/*
 * Fills the store with the themes on offer. The settings go to ThemeModel first, then the
 * catalogue is loaded, filtered by the configured lists and wrapped into CalendarTheme objects for
 * setThemes. A stage that fails reports under its own statistic instead of throwing.
 */
import {
  DARK_MODE_THEMES,
  DEFAULT_WHITE_THEME,
  FORCED_THEME_VARIANT_DAY_PART,
  FORCED_THEME_VARIANT_NUMBER,
  THEME_APPLY_SMALL_TIMEOUT,
  THEMES_AVAILABLE,
  THEMES_LIST,
} from '@/config/constants';
import { isString } from '@/foundation/guards';
import { ThemeModel } from '../model/theme-model';
import { CalendarTheme } from './calendar-theme';
import { reportThemeError } from './report-theme-error';
import { setThemes } from './theme-actions';
import { loadThemeCatalogue } from './theme-catalogue';

/** Puts the themes that the user may choose from into the store. Never fails. */
export async function initThemes(): Promise<void> {
  // This has its own try so that a failed configuration is told apart from a failed load; no
  // themes are then built.
  try {
    configureThemeModel();
  } catch (error) {
    reportThemeError('theme_err_cfg', error);
    return;
  }
  try {
    const catalogue = await loadThemeCatalogue();
    if (!catalogue) {
      reportThemeError('theme_err_get', 'Failed to get themes');
      return;
    }
    // The order is that of THEMES_LIST, and an id without a record is dropped. A colorized theme
    // needs no place on the whitelist while colorized ones are allowed; a plain one does.
    const offered = THEMES_LIST.filter((id) => {
      const record = catalogue[id];
      return (
        record &&
        ((THEMES_AVAILABLE.colorized && record.colorized) || THEMES_AVAILABLE.whitelist.includes(id))
      );
    });
    // Awaited so that a rejection ends in the catch below rather than unhandled.
    await setThemes(offered.map((id) => new CalendarTheme(id, catalogue[id])));
  } catch (error) {
    reportThemeError('theme_err_init', error);
  }
}

function configureThemeModel(): void {
  ThemeModel.setupSettings({
    DARK_MODE_THEMES,
    APPLY_THEME_TIMEOUT: THEME_APPLY_SMALL_TIMEOUT,
    DARK_DEFAULT_MODE_THEMES: [],
    LIGHT_DEFAULT_MODE_THEMES: [],
    SUPPORT_WIDGET_THEME_IDS: [],
    WHITE_PORTAL_THEME: DEFAULT_WHITE_THEME,
    USE_CUSTOM_THEME_PREVIEW_NAME: false,
    getWidgetDataRequestURL: ({ slotNumber }) => `/themes/${slotNumber}`,
    getWidgetDataTransport: async (url) => (await fetch(url)).json(),
    parseWidgetData,
  });
}

function parseWidgetData({ data }: { data: unknown }): unknown {
  // One forced value is enough to set the answer aside, even one that could not be parsed.
  if (FORCED_THEME_VARIANT_DAY_PART || FORCED_THEME_VARIANT_NUMBER) {
    return { sign: FORCED_THEME_VARIANT_NUMBER, now_icon: FORCED_THEME_VARIANT_DAY_PART };
  }
  try {
    // Text is parsed, while data that is an object already passes unchanged.
    return isString(data) ? JSON.parse(data) : data;
  } catch (error) {
    reportThemeError('theme_err_parse', error);
    return undefined;
  }
}
