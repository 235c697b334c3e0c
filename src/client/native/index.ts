export { useBackButton, useBackPress, useBackToClose } from './back-press';
export type { NativeHandler } from './external-router';
export { HAPTIC_EVENTS, type HapticEvent, useHapticEvents } from './haptic-events';
export {
  type AlertDialogFields,
  buildAlertDialog,
  buildDialogButton,
  type DialogButton,
  type DialogButtonOptions,
  serializeDialog,
  showNativeDialog,
  showNativeNavigationMenu,
  showNativeToast,
} from './native-dialogs';
export {
  CustomLabelNativeRoute,
  type CustomLabelRouteOptions,
  NativeRoute,
  type NativeRouteOptions,
  type RegisteredNames,
  SIDEBAR_NATIVE_ROUTE,
  TitledNativeRoute,
  type TitledRouteOptions,
  type ToolbarHandlers,
  ViewMenuNativeRoute,
  type ViewMenuRouteOptions,
} from './toolbar/native-routes';
export { type LayoutOptions, NativeToolbarLayout } from './toolbar/native-toolbar-layout';
export {
  CONGRATULATIONS_TOOLBAR_ASSETS,
  MINI_CALENDAR_TOOLBAR_ASSETS,
  NATIVE_TOOLBAR_ASSETS,
  VIEW_MODE_TOOLBAR_TITLES,
  VIEW_TITLES,
} from './toolbar/toolbar-assets';
export type { ToolbarIconName } from './toolbar/toolbar-icons';
export { createMethodAction, type ToolbarItem, toolbarTemplates } from './toolbar/toolbar-templates';
export { useNativeToolbarLayout } from './toolbar/use-native-toolbar-layout';
export { useToolbarHandlers } from './toolbar/use-toolbar-handlers';
export {
  AlertStyle,
  type ToolbarAction,
  ToolbarActionType,
  ToolbarButtonType,
  ToolbarItemType,
  ToolbarLevel,
} from './toolbar-enums';
export { useInitializationAnalytics } from './use-initialization-analytics';
export { type SidebarToggleOptions, useSidebarToggle } from './use-sidebar-toggle';
