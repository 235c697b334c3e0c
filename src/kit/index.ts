export { ActionSheet, type ActionSheetProps } from './action-sheet/action-sheet';
export {
  type ActionSheetItems,
  ActionSheetItemsContext,
  type ActionSheetMode,
  type CloseReason,
  type ItemAction,
} from './action-sheet/action-sheet-context';
export { ActionSheetItem, type ActionSheetItemProps } from './action-sheet/action-sheet-item';
export { ActionSheetItemRadio, type ActionSheetItemRadioProps } from './action-sheet/action-sheet-item-radio';
export {
  type AnimationHandlers,
  type AnimationState,
  useEnterExitAnimation,
} from './action-sheet/use-enter-exit-animation';
export { AdaptiveSizeIcon, type AdaptiveSizeIconProps } from './adaptivity/adaptive-size-icon';
export {
  AdaptivityProvider,
  type KitAdaptivity,
  KitAdaptivityContext,
  useAdaptivityValues,
} from './adaptivity/adaptivity-context';
export {
  BREAKPOINTS,
  heightHalfInterval,
  heightMinus,
  heightPlus,
  MEDIA_QUERIES,
  widthHalfInterval,
  widthMinus,
  widthPlus,
} from './adaptivity/breakpoints';
export {
  addQueryChangeListener,
  createMediaQueryLists,
  type MediaQueryLists,
  neverMatchingQuery,
  type QueryChangeHandler,
  REDUCED_MOTION_QUERY,
  removeQueryChangeListener,
} from './adaptivity/media-query-lists';
export {
  decideIsDesktop,
  decideSizeX,
  decideSizeY,
  SizeType,
  ViewHeight,
  ViewWidth,
  viewHeightFromQueries,
  viewWidthFromQueries,
} from './adaptivity/size-rules';
export {
  type AdaptiveVariant,
  type AdaptivityClasses,
  useAdaptivityClasses,
} from './adaptivity/use-adaptivity-classes';
export {
  type DecidedAdaptivity,
  useAdaptivityWithJSMediaQueries,
} from './adaptivity/use-adaptivity-with-js-media-queries';
export { AppRoot, type AppRootProps } from './app-root/app-root';
export { type KitAppRoot, KitAppRootContext } from './app-root/app-root-context';
export { type KitScroll, KitScrollContext, useScrollLockWhile } from './app-root/scroll-context';
export { Button, type ButtonProps } from './button/button';
export { ButtonGroup, type ButtonGroupProps } from './button/button-group';
export { CellButton, type CellButtonProps } from './button/cell-button';
export { IconButton, type IconButtonProps } from './button/icon-button';
export { Calendar, type CalendarProps } from './calendar/calendar';
export {
  type DayRange,
  getMonthNames,
  getMonthWeeks,
  getNextFocusedDay,
  getWeekdayNames,
  getYearsAround,
  isDayBefore,
  isInRange,
  isRangeEnd,
  isRangeStart,
  type Weekday,
  withTimeOf,
} from './calendar/calendar-dates';
export { CALENDAR_FOCUS_EVENT, dispatchCalendarFocus } from './calendar/calendar-focus-event';
export { CalendarHeader, type CalendarHeaderProps } from './calendar/calendar-header';
export { useTodayDate } from './calendar/use-today-date';
export { type ClassValue, classNames } from './element/class-names';
export { createOnceWarner, type WarningLevel } from './element/create-once-warner';
export { type ElementProps, KitElement, type KitElementProps } from './element/kit-element';
export { useCombinedRef } from './element/use-combined-ref';
export {
  type ArrowIconProps,
  FloatingArrow,
  FloatingArrowIcon,
  type FloatingArrowProps,
} from './floating/floating-arrow';
export { keepFloatingUpdated } from './floating/keep-floating-updated';
export {
  alignmentOfAutoPlacement,
  floatingPositionStyle,
  type Placement,
  readArrowCoords,
} from './floating/placement';
export { Popper, type PopperProps } from './floating/popper';
export { useClickAway } from './floating/use-click-away';
export {
  type FloatingMiddlewareOptions,
  type FloatingMiddlewares,
  useFloatingMiddlewares,
} from './floating/use-floating-middlewares';
export type {
  FloatingPosition,
  FloatingPositionOptions,
  FloatingRefs,
} from './floating/use-floating-position';
export { usePlacementNotice } from './floating/use-placement-notice';
export { Checkbox, type ChoiceProps, Radio } from './form/choice';
export { CustomScrollView, type CustomScrollViewProps } from './form/custom-scroll-view';
export { type FieldStatus, FormField, type FormFieldProps } from './form/form-field';
export { Input, type InputProps } from './form/input';
export { Link, type LinkProps } from './form/link';
export { Switch, type SwitchProps } from './form/switch';
export { type ScrollbarVisibility, useScrollbarAutoHide } from './form/use-scrollbar-auto-hide';
export { defineSpriteIcon, type IconProps, type SpriteIconComponent } from './icons/define-sprite-icon';
export { Spinner, type SpinnerProps } from './icons/spinner';
export { SpriteIcon, type SpriteIconProps } from './icons/sprite-icon';
export { SvgSprite } from './icons/svg-sprite';
export { SvgSymbol } from './icons/svg-symbol';
export {
  Flex,
  type FlexGap,
  FlexItem,
  type FlexItemProps,
  type FlexProps,
  type GapSize,
} from './layout/flex';
export { FocusTrapArea, type FocusTrapAreaProps } from './layout/focus-trap-area';
export { FOCUSABLE_SELECTOR } from './layout/focusable-elements';
export { KitPortal, type KitPortalProps, type UsePortal } from './layout/kit-portal';
export { PopoutWrapper, type PopoutWrapperProps } from './layout/popout-wrapper';
export { Separator, type SeparatorProps } from './layout/separator';
export { Alert, type AlertAction, type AlertActionProps, type AlertProps } from './modal/alert';
export { ModalRoot, type ModalRootProps } from './modal/modal-root';
export {
  ModalCard,
  type ModalCardProps,
  ModalDismissButton,
  ModalPage,
  type ModalPageProps,
} from './modal/modals';
export { AppearanceScope, TokensClassProvider, useThemeTokensClass } from './platform/appearance-scope';
export {
  activeElementOf,
  containsNode,
  isElementReference,
  isHtmlElementNode,
  type KitDom,
  KitDomContext,
  ownerWindowOf,
  useKitDom,
  useLayoutEffectWhenDom,
} from './platform/dom';
export { type IosInfo, readIosInfo } from './platform/ios-info';
export {
  ConfigProvider,
  type KitAppearance,
  type KitConfig,
  KitConfigContext,
  type KitPlatform,
  useConfigProvider,
  useKitPlatform,
} from './platform/kit-config';
export {
  type InputCapabilities,
  type PlatformInfo,
  readInputCapabilities,
  readPlatformInfo,
} from './platform/start-up-facts';
export { TOKENS_CLASS_NAMES, type TokensClassNames } from './platform/tokens-class-names';
export { useDeepStableObject } from './platform/use-deep-stable-object';
export { Popover, type PopoverProps } from './popover/popover';
export { CustomSelect, type CustomSelectProps } from './select/custom-select';
export { CustomSelectDropdown, type CustomSelectDropdownProps } from './select/custom-select-dropdown';
export { CustomSelectInput, type CustomSelectInputProps } from './select/custom-select-input';
export { CustomSelectOption, type CustomSelectOptionProps } from './select/custom-select-option';
export { NativeSelect, type NativeSelectProps } from './select/native-select';
export { Select, type SelectProps } from './select/select';
export {
  SelectChevronIcon,
  type SelectChevronIconProps,
  SelectClearButton,
  type SelectClearButtonProps,
} from './select/select-icons';
export {
  filterOptions,
  findNextEnabledIndex,
  findOptionIndexByValue,
  findPreviousEnabledIndex,
  type SelectFilter,
  type SelectOption,
  type SelectValue,
} from './select/select-options';
export type { RenderOptionProps } from './select/select-options-list';
export type { SelectType } from './select/select-value-text';
export { Skeleton, type SkeletonProps } from './select/skeleton';
export { Avatar, type AvatarProps, getAvatarFallbackIconSize } from './surface/avatar';
export { Card, CardGrid, type CardGridProps, type CardProps, Header } from './surface/card';
export { Chip, type ChipProps } from './surface/chip';
export { Clickable, type ClickableProps } from './tappable/clickable';
export { callAll, mergeHandlerSets, stopEventPropagation } from './tappable/event-handlers';
export { FrameResizeObserver } from './tappable/frame-resize-observer';
export { useKeyboardActivation } from './tappable/keyboard-activation';
export {
  focusVisibleClasses,
  type KeyboardFocusState,
  useKeyboardFocusState,
} from './tappable/keyboard-focus';
export { type NormalizedKey, normalizedKeyOf } from './tappable/normalized-key';
export { Tappable, type TappableProps } from './tappable/tappable';
export { useContainsFocus } from './tappable/use-contains-focus';
export { type ElementEventListener, useElementEventListener } from './tappable/use-element-event-listener';
export { useLatestCallback } from './tappable/use-latest-callback';
export { getAppearanceStyle } from './tokens/appearance-style';
export { PAGE_BACKGROUNDS } from './tokens/page-backgrounds';
export { x1, x2, x3, x4, x5, x6, x05, x025 } from './tokens/spacing';
export { Tooltip, type TooltipProps } from './tooltip/tooltip';
export { TooltipBase, type TooltipBaseProps } from './tooltip/tooltip-base';
export {
  type FloatingElementProps,
  type FloatingReferenceProps,
  type FloatingTrigger,
  type FloatingTriggers,
  type FloatingTriggersOptions,
  type ShowReason,
  type ShowState,
  useFloatingTriggers,
} from './tooltip/use-floating-triggers';
export { usePatchChildrenRef } from './tooltip/use-patch-children-ref';
export {
  Caption,
  type CaptionProps,
  EllipsisText,
  type EllipsisTextProps,
  Footnote,
  type FootnoteProps,
  Headline,
  type HeadlineProps,
  Paragraph,
  Subhead,
  Text,
  Title,
  type TitleProps,
  Typography,
  type TypographyProps,
  type TypographyWeight,
} from './typography/typography';
export { UnstyledTextField, type UnstyledTextFieldProps } from './typography/unstyled-text-field';
export { VisuallyHidden } from './typography/visually-hidden';
