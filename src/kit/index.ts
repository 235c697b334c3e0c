export { ActionSheet } from './action-sheet/action-sheet';
export { ActionSheetItem } from './action-sheet/action-sheet-item';
export { AdaptivityProvider } from './adaptivity/adaptivity-context';
export { REDUCED_MOTION_QUERY } from './adaptivity/media-query-lists';
export { AppRoot } from './app-root/app-root';
export { Button, type ButtonProps } from './button/button';
export { ButtonGroup } from './button/button-group';
export { CellButton } from './button/cell-button';
export { IconButton } from './button/icon-button';
export { Calendar } from './calendar/calendar';
export { getNextFocusedDay, getWeekdayNames, getYearsAround } from './calendar/calendar-dates';
export { dispatchCalendarFocus } from './calendar/calendar-focus-event';
export { CalendarHeader } from './calendar/calendar-header';
export { classNames } from './element/class-names';
export { KitElement } from './element/kit-element';
export type { StyleWithVariables } from './element/style-with-variables';
export { useCombinedRef } from './element/use-combined-ref';
export type { Placement } from './floating/placement';
export { Popper } from './floating/popper';
export { Checkbox, Radio } from './form/choice';
export { Input, type InputProps } from './form/input';
export { Link } from './form/link';
export { Switch } from './form/switch';
export {
  type FingerFollower,
  followSideways,
  followVerticalSwipe,
  scrollWithFinger,
} from './gesture/follow-finger';
export type { SpriteIconComponent } from './icons/define-sprite-icon';
export { Spinner } from './icons/spinner';
export { Flex } from './layout/flex';
export { FocusTrapArea } from './layout/focus-trap-area';
export { KitPortal, type UsePortal } from './layout/kit-portal';
export { Separator } from './layout/separator';
export { Alert, type AlertAction, type AlertActionProps, type AlertProps } from './modal/alert';
export { ModalRoot } from './modal/modal-root';
export {
  ModalCard,
  ModalDismissButton,
  ModalFoot,
  ModalPage,
} from './modal/modals';
export {
  ConfigProvider,
  useConfigProvider,
} from './platform/kit-config';
export { Popover, type PopoverProps } from './popover/popover';
export { CustomSelect, type CustomSelectProps } from './select/custom-select';
export { CustomSelectOption } from './select/custom-select-option';
export { NativeSelect } from './select/native-select';
export { Select } from './select/select';
export type {
  SelectOption,
  SelectValue,
} from './select/select-options';
export type { RenderOptionProps } from './select/select-options-list';
export { Skeleton } from './select/skeleton';
export { Avatar, type AvatarProps, getAvatarFallbackIconSize } from './surface/avatar';
export { Card, CardGrid, Header } from './surface/card';
export { Chip } from './surface/chip';
export { stopEventPropagation } from './tappable/event-handlers';
export { activateByKeyboard } from './tappable/keyboard-activation';
export { normalizedKeyOf } from './tappable/normalized-key';
export { Tappable } from './tappable/tappable';
export { getAppearanceStyle } from './tokens/appearance-style';
export { PAGE_BACKGROUNDS } from './tokens/page-backgrounds';
export { x1, x3, x4, x5 } from './tokens/spacing';
export { Tooltip } from './tooltip/tooltip';
export { TooltipBase } from './tooltip/tooltip-base';
export { hyphenate } from './typography/hyphenate';
export { getFloatingLetters, getLetterScale } from './typography/letter-scale';
export { breakLongWords } from './typography/long-words';
export {
  Caption,
  EllipsisText,
  Footnote,
  Headline,
  Paragraph,
  Subhead,
  Text,
  Title,
} from './typography/typography';
export { VisuallyHidden } from './typography/visually-hidden';
