export { AgendaAttendees } from './agenda-parts/agenda-attendees';
export { AgendaTime, type AgendaTimeProps } from './agenda-parts/agenda-time';
export { Avatar, type AvatarProps } from './avatar/avatar';
export { AddEventButton } from './buttons/add-event-button';
export { AppButton, type AppButtonProps } from './buttons/app-button';
export { ExtendedIconButton, type ExtendedIconButtonProps } from './buttons/extended-icon-button';
export { MenuItem, type MenuItemProps } from './buttons/menu-item';
export { DatePicker, type DatePickerProps, formatWeekdayDayMonth } from './date-picker/date-picker';
export { DatePickerOverlay } from './date-picker/date-picker-overlay';
export { DateWithArrowsHeader } from './date-picker/date-with-arrows-header';
export { DayInCalendarIcon } from './date-picker/day-in-calendar-icon';
export { DURATION_15_MIN, DURATION_30_MIN, DURATION_60_MIN } from './date-picker/durations';
export { parseIsoDay } from './date-picker/parse-iso-day';
export { TOGGLE_TOUCH_CALENDAR_EVENT } from './date-picker/toggle-touch-calendar-event';
export { useParentScrollControl } from './date-picker/use-parent-scroll-control';
export {
  type AnswerStatus,
  REACT_STATUS_POPUP_TITLES,
  REACT_STATUS_URL_PARAM,
} from './event-reactions/answer-status';
export { EventReactButton } from './event-reactions/event-react-button';
export { EventReactions, type EventReactionsProps } from './event-reactions/event-reactions';
export { useReactHandler } from './event-reactions/use-react-handler';
export { Filter, FilterChip, type FilterChipDescriptor } from './filter/filter';
export { FormCross } from './form-field/form-cross';
export { FormField, type FormFieldProps, FormFieldText } from './form-field/form-field';
export { FormFieldError, FormFieldHint } from './form-field/form-field-hint';
export { Margin } from './form-field/margin';
export { Input, type InputProps } from './inputs/input';
export { MultilineInput, type MultilineInputProps } from './inputs/multiline-input';
export { MultilineInputWithCounter } from './inputs/multiline-input-with-counter';
export { SymbolCounter, type SymbolCounterProps } from './inputs/symbol-counter';
export { getTooLongResult, type ValidationResult } from './inputs/validate-length';
export { type CounterProps, withSymbolCounter } from './inputs/with-symbol-counter';
export { CopyButton } from './link-preview/copy-button';
export { LinkPreview } from './link-preview/link-preview';
export {
  PopupCloseMessage,
  PopupPosition,
  PositionedPopupContext,
  usePositionedPopup,
} from './popup/positioned-popup';
export { customScroll } from './scrollbar/custom-scroll';
export {
  CustomScrollbar,
  type CustomScrollbarHandle,
  SCROLLBAR_AUTO_HIDE_DELAY,
} from './scrollbar/custom-scrollbar';
export { FixedObjectSelect, type FixedObjectSelectProps } from './select/fixed-object-select';
export { FixedSelect, type FixedSelectProps } from './select/fixed-select';
