export { CalendarTheme } from './catalogue/calendar-theme';
export { getThemeAssetUrls } from './catalogue/get-theme-asset-urls';
export { initThemes } from './catalogue/init-themes';
export { reportThemeError } from './catalogue/report-theme-error';
export { setCurrentTheme, setThemes } from './catalogue/theme-actions';
export { loadThemeCatalogue } from './catalogue/theme-catalogue';
export { isAppearance } from './is-appearance';
export { PortalHeaderService } from './portal-header-service';
export {
  selectAppearance,
  selectIsDarkTheme,
  selectThemeLists,
  selectThemeState,
  setAppearance,
  THEME_SELECTORS,
  themeState,
  useAppearance,
  useIsDarkTheme,
  useThemeLists,
  useThemeState,
} from './theme-state';
