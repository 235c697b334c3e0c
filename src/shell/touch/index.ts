export type { CatalogState } from './header/form-header-info';
export { HeaderStyles } from './header/header-styles';
export { NavigationMenuButton } from './header/navigation-menu-button';
export { TOUCH_HEADER_TEST_IDS } from './header/test-ids';
export { VIEW_MODE_OPTIONS } from './header/view-mode-options';
export type { TutorialRedirectProps } from './page-props';
export { preloadAddressedPage, preloadRootView } from './router/preload-page';
export { leaveRootAtStart } from './router/redirects';
export { INITIAL_VIEWPORT_HEIGHT } from './viewport/initial-viewport-height';
