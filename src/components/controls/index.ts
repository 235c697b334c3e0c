export { AgendaAttendees } from './agenda-parts/agenda-attendees';
export { AgendaFullDayMark, AgendaRow } from './agenda-parts/agenda-row';
export { AgendaTime } from './agenda-parts/agenda-time';
export { Avatar } from './avatar/avatar';
export { AddEventButton } from './buttons/add-event-button';
export { AppButton, type AppButtonProps } from './buttons/app-button';
export { ExtendedIconButton, type ExtendedIconButtonProps } from './buttons/extended-icon-button';
export { MenuItem } from './buttons/menu-item';
export { MoreMenu } from './buttons/more-menu';
export { useClickerLinks } from './clicker-links/use-clicker-links';
export { DatePicker } from './date-picker/date-picker';
export { DateWithArrowsHeader } from './date-picker/date-with-arrows-header';
export { DayInCalendarIcon } from './date-picker/day-in-calendar-icon';
export { DURATION_15_MIN, DURATION_30_MIN, DURATION_60_MIN } from './date-picker/durations';
export { parseIsoDay } from './date-picker/parse-iso-day';
export { TOGGLE_TOUCH_CALENDAR_EVENT } from './date-picker/toggle-touch-calendar-event';
export { EventReactions } from './event-reactions/event-reactions';
export { usePendingStatus } from './event-reactions/pending-answers';
export { useSettleAnswerFromLink } from './event-reactions/use-answer-from-link';
export { useReactHandler } from './event-reactions/use-react-handler';
export { Filter } from './filter/filter';
export { FormCross } from './form-field/form-cross';
export { FormField, type FormFieldProps, FormFieldText } from './form-field/form-field';
export { FormFieldError, FormFieldHint } from './form-field/form-field-hint';
/** @public */
export { Margin } from './form-field/margin';
export { EditOnTap } from './inputs/edit-on-tap';
export { Input } from './inputs/input';
export { MultilineInput, type MultilineInputProps } from './inputs/multiline-input';
export { MultilineInputWithCounter } from './inputs/multiline-input-with-counter';
export { SymbolCounter, type SymbolCounterProps } from './inputs/symbol-counter';
export { getTooLongResult, type ValidationResult } from './inputs/validate-length';
export { type CounterProps, withSymbolCounter } from './inputs/with-symbol-counter';
export { CopyButton } from './link-preview/copy-button';
export { LinkPreview } from './link-preview/link-preview';
/** @public */
export { PopupCloseMessage, usePositionedPopup } from './popup/positioned-popup';
export { customScroll } from './scrollbar/custom-scroll';
export {
  CustomScrollbar,
  type CustomScrollbarHandle,
  SCROLLBAR_AUTO_HIDE_DELAY,
} from './scrollbar/custom-scrollbar';
export { FixedObjectSelect } from './select/fixed-object-select';
export { FixedSelect } from './select/fixed-select';
