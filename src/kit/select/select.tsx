/*
 * Picks between two selects by the device classes that the adaptivity hook returns. Both take the
 * same props, and each has its device's class joined to the caller's. The way to the platform's
 * select leads through a step that turns the list of options into option elements and passes the
 * remaining props on.
 */
import { useAdaptivityClasses } from '../adaptivity/use-adaptivity-classes';
import { classNames } from '../element/class-names';
import { CustomSelect, type CustomSelectProps } from './custom-select';
import { NativeSelect } from './native-select';
import type { SelectOption } from './select-options';

export interface SelectProps<Option extends SelectOption = SelectOption> extends CustomSelectProps<Option> {
  /**
   * Reaches the drawn select with the other props and is dropped on the way to the platform's.
   */
  mode?: string;
}

/** The kit's own select for the pointer, the platform's for the finger. */
export function Select<Option extends SelectOption = SelectOption>({
  className,
  ...rest
}: SelectProps<Option>) {
  // Where an entry is missing, its select is not mounted at all, rather than hidden; where both
  // are present, both are mounted.
  const { mobile, desktop } = useAdaptivityClasses().deviceType;
  return (
    <>
      {desktop && <CustomSelect {...rest} className={classNames(className, desktop.className)} />}
      {mobile && <PlatformSelect {...rest} className={classNames(className, mobile.className)} />}
    </>
  );
}

/** Leaves out what only the drawn select understands. */
function PlatformSelect<Option extends SelectOption>({
  options = [],
  searchable: _searchable,
  emptyText: _emptyText,
  onInputChange: _onInputChange,
  filterFn: _filterFn,
  popupDirection: _popupDirection,
  renderOption: _renderOption,
  renderDropdown: _renderDropdown,
  fetching: _fetching,
  onClose: _onClose,
  onOpen: _onOpen,
  icon: _icon,
  ClearButton: _ClearButton,
  allowClearButton: _allowClearButton,
  clearButtonTestId: _clearButtonTestId,
  dropdownOffsetDistance: _dropdownOffsetDistance,
  dropdownAutoWidth: _dropdownAutoWidth,
  dropdownClassName: _dropdownClassName,
  forceDropdownPortal: _forceDropdownPortal,
  noMaxHeight: _noMaxHeight,
  autoHideScrollbar: _autoHideScrollbar,
  autoHideScrollbarDelay: _autoHideScrollbarDelay,
  labelTextTestId: _labelTextTestId,
  nativeSelectTestId: _nativeSelectTestId,
  mode: _mode,
  ...rest
}: SelectProps<Option>) {
  // The type is part of the key, so the number 1 and the text "1" stay apart as "number:1" and
  // "string:1". Options equal in both type and value would share a key.
  return (
    <NativeSelect {...rest}>
      {options.map(({ value, label, disabled }) => (
        <option key={`${typeof value}:${value}`} value={value} disabled={disabled}>
          {label}
        </option>
      ))}
    </NativeSelect>
  );
}
