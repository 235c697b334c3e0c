/**
 * Holds what `ThemeModel` has to be told from outside: lists of theme ids that it looks itself up
 * in, paths, a time limit, and the three functions that bring widget data. Those work as a chain:
 * the address from the first goes to the transport, and its answer to the parser.
 */
export interface ThemeSettings {
  /** How long a theme's style sheet may take to come into effect. */
  APPLY_THEME_TIMEOUT: number;
  /** By theme id, without the extension. */
  CUSTOM_THEMES_PREVIEWS_PATHS: Readonly<Record<string, string | undefined>>;
  DARK_DEFAULT_MODE_THEMES: readonly string[];
  DARK_MODE_THEMES: readonly string[];
  LIGHT_DEFAULT_MODE_THEMES: readonly string[];
  SUPPORT_WIDGET_THEME_IDS: readonly string[];
  USE_CUSTOM_THEME_PREVIEW_NAME: boolean;
  WHITE_PORTAL_THEME: string;
  getWidgetDataRequestURL: (widget: { id: string; slotNumber: number }) => string;
  getWidgetDataTransport: (url: string) => Promise<unknown>;
  parseWidgetData: (answer: { data: unknown; slotNumber: number; themeId: string }) => unknown;
}

/**
 * The base for `setupSettings`, which merges one level deep: a list passed there replaces the one
 * here, so it must repeat the ids that are to stay.
 */
export const defaultThemeSettings: ThemeSettings = {
  APPLY_THEME_TIMEOUT: 3000,
  CUSTOM_THEMES_PREVIEWS_PATHS: {},
  DARK_DEFAULT_MODE_THEMES: ['t5000'],
  DARK_MODE_THEMES: ['t5000', 't5001'],
  LIGHT_DEFAULT_MODE_THEMES: ['t6000', 'default'],
  SUPPORT_WIDGET_THEME_IDS: [
    't1154',
    't1155',
    't1189',
    't1190',
    't1168',
    't3002',
    't3015',
    't5001',
    't1169',
    't5003',
    't5004',
    't5002',
    't5005',
    't5007',
  ],
  USE_CUSTOM_THEME_PREVIEW_NAME: false,
  WHITE_PORTAL_THEME: 't6000',
  // The slot number is not used here: `t1154` gives `/widgets/t1154/` whatever its slot.
  getWidgetDataRequestURL: ({ id }) => `/widgets/${id}/`,
  getWidgetDataTransport: async (url) => (await fetch(url)).text(),
  parseWidgetData: ({ data }) => data,
};
