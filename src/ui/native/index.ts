export {
  SECOND_PRESS_MS,
  useBackButton,
  useBackPress,
  useBackToClose,
  useBackToCloseList,
} from './back-press';
export { useHapticEvents } from './haptic-events';
export {
  buildAlertDialog,
  buildDialogButton,
  serializeDialog,
  showNativeNavigationMenu,
  showNativeToast,
} from './native-dialogs';
export {
  CustomLabelNativeRoute,
  NativeRoute,
  type RegisteredNames,
  TitledNativeRoute,
  ViewMenuNativeRoute,
} from './toolbar/native-routes';
export {
  CONGRATULATIONS_TOOLBAR_ASSETS,
  MINI_CALENDAR_TOOLBAR_ASSETS,
  VIEW_MODE_TOOLBAR_TITLES,
  VIEW_TITLES,
} from './toolbar/toolbar-assets';
export { createMethodAction, type ToolbarItem, toolbarTemplates } from './toolbar/toolbar-templates';
export { useNativeToolbarLayout } from './toolbar/use-native-toolbar-layout';
export {
  AlertStyle,
  ToolbarActionType,
  ToolbarLevel,
} from './toolbar-enums';
export { settledScreens, useInitializationAnalytics } from './use-initialization-analytics';
export { useSidebarToggle } from './use-sidebar-toggle';
