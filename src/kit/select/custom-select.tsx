/*
 * Builds a select from a text field, a list drawn by the kit and a hidden native select that
 * carries the value for forms. A choice or a clearing goes to useHeldValue and comes out as a
 * change event of the hidden select, while useSelectList keeps the open state and the highlight
 * and handles the keys. Both work on the filtered options, so their indexes belong to that list
 * and not to the full one. The focus lives in the field, whose focus and blur are passed on to the
 * hidden select, where the caller's handlers sit.
 */
import {
  type ChangeEvent,
  type ChangeEventHandler,
  type ComponentType,
  type FocusEventHandler,
  type MouseEvent,
  type MouseEventHandler,
  type ReactNode,
  type Ref,
  useId,
  useRef,
  useState,
} from 'react';
import { useSizeClass } from '../adaptivity/use-size-class';
import { classNames } from '../element/class-names';
import { useCombinedRef } from '../element/use-combined-ref';
import type { Placement } from '../floating/placement';
import { callAll } from '../tappable/event-handlers';
import { useContainsFocus } from '../tappable/use-contains-focus';
import { useTimers } from '../tappable/use-timers';
import { VisuallyHidden } from '../typography/visually-hidden';
import { CustomSelectInput, type CustomSelectInputProps } from './custom-select-input';
import { SelectChevronIcon, SelectClearButton, type SelectClearButtonProps } from './select-icons';
import {
  containsTypedText,
  filterOptions,
  type SelectFilter,
  type SelectOption,
  type SelectValue,
} from './select-options';
import { type RenderOptionProps, SelectOptionsList } from './select-options-list';
import { useDropdown } from './use-dropdown';
import { dispatchFrom, useHeldValue } from './use-held-value';
import { useSelectList } from './use-select-list';
import './custom-select.css';

/**
 * What is left out is either declared anew below, for the select as a whole, or filled in by the
 * select itself, as the label and the icons are.
 */
type FieldProps = Omit<
  CustomSelectInputProps,
  'value' | 'defaultValue' | 'onChange' | 'onFocus' | 'onBlur' | 'onClick' | 'children' | 'after' | 'getRef'
>;

export interface CustomSelectProps<Option extends SelectOption = SelectOption> extends FieldProps {
  options?: Option[];
  value?: SelectValue;
  defaultValue?: SelectValue;
  /** The chosen value is that of the event's target, as text. */
  onChange?: ChangeEventHandler<HTMLSelectElement>;
  /**
   * Lets the user type in the field. Without it the field is read-only and the options are not
   * filtered.
   */
  searchable?: boolean;
  /**
   * Matters only together with searchable. Passing false keeps all options, for an owner that
   * filters them itself.
   */
  filterFn?: SelectFilter<Option>;
  onInputChange?: ChangeEventHandler<HTMLInputElement>;
  emptyText?: string;
  /**
   * Has to put the props it receives on the row: they carry the id, the highlight and the handlers
   * for the pointer.
   */
  renderOption?: (props: RenderOptionProps<Option>) => ReactNode;
  renderDropdown?: (props: { defaultDropdownContent: ReactNode }) => ReactNode;
  popupDirection?: Placement;
  /**
   * At 0 the list touches the field, and both get classes for the side on which they join.
   */
  dropdownOffsetDistance?: number;
  dropdownAutoWidth?: boolean;
  dropdownClassName?: string;
  forceDropdownPortal?: boolean;
  noMaxHeight?: boolean;
  autoHideScrollbar?: boolean;
  autoHideScrollbarDelay?: number;
  /** Adds an empty choice. */
  allowClearButton?: boolean;
  ClearButton?: ComponentType<SelectClearButtonProps>;
  /**
   * Replaces the chevron. Only undefined brings the chevron back, so null leaves the place empty.
   */
  icon?: ReactNode;
  onOpen?: () => void;
  onClose?: () => void;
  onFocus?: FocusEventHandler<HTMLElement>;
  onBlur?: FocusEventHandler<HTMLElement>;
  onClick?: MouseEventHandler<HTMLElement>;
  clearButtonTestId?: string;
  nativeSelectTestId?: string;
  /** Receives the hidden select, which carries the value. */
  getRef?: Ref<HTMLSelectElement>;
}

/**
 * One shared array, so that a select without options does not see a new list on each render.
 */
const NO_OPTIONS: never[] = [];

/**
 * The name and required go to the hidden select, so a form gets the chosen value and not the
 * search text. The class and style go to the outer frame, and what remains in rest goes to the
 * field.
 */
export function CustomSelect<Option extends SelectOption = SelectOption>({
  options = NO_OPTIONS,
  value,
  defaultValue,
  onChange,
  searchable = false,
  filterFn = containsTypedText,
  onInputChange,
  emptyText = 'Ничего не найдено',
  renderOption,
  renderDropdown,
  popupDirection = 'bottom',
  dropdownOffsetDistance = 0,
  dropdownAutoWidth = false,
  dropdownClassName,
  forceDropdownPortal = true,
  noMaxHeight = false,
  autoHideScrollbar,
  autoHideScrollbarDelay,
  fetching = false,
  allowClearButton = false,
  ClearButton = SelectClearButton,
  icon,
  onOpen,
  onClose,
  name,
  required,
  onFocus,
  onBlur,
  onClick,
  onKeyDown,
  'aria-labelledby': labelledBy,
  clearButtonTestId,
  nativeSelectTestId,
  getRef,
  getRootRef,
  className,
  style,
  disabled = false,
  ...rest
}: CustomSelectProps<Option>) {
  // The text in the field, kept apart from the chosen value.
  const [searchText, setSearchText] = useState('');
  // The side that the dropdown last reported, which may differ from the wanted one when there is
  // no room. It only serves to join the field to the list.
  const [placement, setPlacement] = useState(popupDirection);
  // Indexes below count in this list. If a search leaves only the third option, that option has
  // index 0 here, while the hidden select goes on rendering all of them.
  const shownOptions = searchable ? filterOptions(options, searchText, filterFn) : options;

  const held = useHeldValue({ options: shownOptions, value, defaultValue, allowClearButton, onChange });
  const selectRef = useCombinedRef(held.select, getRef);
  const listId = useId();
  // A row and aria-activedescendant must name the same id, so both take it from here. The prefix
  // keeps two selects with equal values on one page apart.
  const getOptionId = (option: SelectOption) => `${listId}-${option.value}`;
  const list = useSelectList({
    options: shownOptions,
    selectedIndex: held.selectedIndex,
    isEditable: searchable,
    getOptionId,
    onChoose: (option) => held.choose(option.value),
    onOpen: () => {
      // It stands where it is wanted until it says otherwise.
      setPlacement(popupDirection);
      onOpen?.();
    },
    onClose: () => {
      // The next opening then starts with the full list, and the field shows the label again in
      // place of the typed text.
      setSearchText('');
      onClose?.();
    },
  });

  // May still be empty when the list is already open, so the render below checks both.
  const Dropdown = useDropdown(list.isOpened, list.close);

  // The frame serves as the anchor of the dropdown and as the area in which the focus is looked
  // for.
  const root = useRef<HTMLElement>(null);
  const rootRef = useCombinedRef(root, getRootRef);
  const input = useRef<HTMLInputElement>(null);
  const timers = useTimers();
  // After the click that asks for it.
  const focusInput = () => timers.start('focus', 0, () => input.current?.focus());
  const hasFocus = useContainsFocus(root);
  // An index of -1 gives undefined, and the field then falls back to its placeholder.
  const selectedOption = shownOptions[held.selectedIndex];
  const focusedOption = shownOptions[list.focusedIndex];
  // The owner's value goes before the held one. Only the empty text counts as cleared, so a value
  // of 0 still shows the button.
  const hasClearButton = allowClearButton && !list.isOpened && (value ?? held.heldValue) !== '';
  // Both 'top' and 'top-start' give 'up', which makes the class kestoCustomSelect--pop-up.
  const joinedSide = placement.includes('top') ? 'up' : 'down';

  const optionsList = (
    <SelectOptionsList
      options={shownOptions}
      focusedIndex={list.focusedIndex}
      selectedIndex={held.selectedIndex}
      emptyText={emptyText}
      getOptionId={getOptionId}
      renderOption={renderOption}
      onFocus={list.setFocusedIndex}
      onChoose={list.choose}
    />
  );

  return (
    // biome-ignore lint/a11y: the keyboard works in the field inside; the frame only makes it larger for the pointer.
    <div
      ref={rootRef}
      // The list is drawn at the end of the page. A text field can own nothing, so it would be read there.
      aria-owns={list.isOpened ? listId : undefined}
      style={style}
      className={classNames('kestoCustomSelect', useSizeClass('kestoCustomSelect'), className)}
      onMouseDown={(event) => {
        // A press on the chevron or the padding would take the focus out of the field, and the
        // blur would close the list before the click arrives. When the field has no focus there is
        // nothing to keep.
        if (event.target !== input.current && document.activeElement === input.current)
          event.preventDefault();
      }}
      onClick={(event: MouseEvent) => {
        // The click sent below bubbles back to this handler, so without the first check it would
        // call itself without end. Clicks in the dropdown come here too, even through a portal,
        // since React bubbles events along the component tree.
        if (event.target === input.current || event.target === held.select.current) return;
        // Runs the field's own click handler, so a click on the frame opens a closed list and
        // closes an open one.
        input.current?.click();
        focusInput();
      }}
    >
      {hasFocus && !list.isOpened && selectedOption && (
        <VisuallyHidden aria-live="polite">{selectedOption.label}</VisuallyHidden>
      )}
      <CustomSelectInput
        autoComplete="off"
        autoCapitalize="none"
        autoCorrect="off"
        spellCheck="false"
        {...rest}
        role="combobox"
        aria-controls={listId}
        aria-owns={listId}
        aria-expanded={list.isOpened}
        aria-activedescendant={list.isOpened && focusedOption?.value ? getOptionId(focusedOption) : undefined}
        aria-labelledby={labelledBy}
        aria-haspopup="listbox"
        aria-autocomplete="none"
        getRef={input}
        className={
          list.isOpened && dropdownOffsetDistance === 0 ? `kestoCustomSelect--pop-${joinedSide}` : undefined
        }
        readOnly={!searchable}
        disabled={disabled}
        fetching={fetching}
        value={searchText}
        onChange={(event: ChangeEvent<HTMLInputElement>) => {
          // A phone's keyboard names no keys, and a paste has none.
          if (!list.isOpened) list.open();
          // New text changes which options are shown, and an old index could then point at another
          // option.
          list.setFocusedIndex(-1);
          onInputChange?.(event);
          setSearchText(event.target.value);
        }}
        onKeyDown={callAll(list.onKeyDown, onKeyDown)}
        onClick={callAll(onClick, list.isOpened ? list.close : list.open)}
        onFocus={() => dispatchFrom(held.select.current, 'focusin')}
        onBlur={() => {
          // This is why the rows and the frame hold back the default action of a press: any loss
          // of focus ends the list.
          list.close();
          // React hears focusin and focusout as onFocus and onBlur, so the caller's handlers on
          // the hidden select run with that select as the target.
          dispatchFrom(held.select.current, 'focusout');
        }}
        after={
          <>
            {hasClearButton && (
              <ClearButton
                className={icon === undefined ? 'kestoCustomSelect--clear-icon' : undefined}
                disabled={disabled}
                data-testid={clearButtonTestId}
                onClick={() => {
                  // Clearing takes the same way as a choice. The hidden select has an empty option
                  // to match, rendered whenever allowClearButton is set.
                  held.choose('');
                  setSearchText('');
                  // The button goes away once the value is empty, and the focus would be lost with
                  // it.
                  focusInput();
                }}
              />
            )}
            {icon === undefined ? (
              <SelectChevronIcon
                opened={list.isOpened}
                className={hasClearButton ? 'kestoCustomSelect__dropdown-icon' : undefined}
              />
            ) : (
              icon
            )}
          </>
        }
      >
        {selectedOption?.label}
      </CustomSelectInput>
      <select
        ref={selectRef}
        name={name}
        required={required}
        value={held.heldValue}
        onChange={held.onSelectChange}
        onFocus={onFocus}
        onBlur={onBlur}
        onClick={onClick}
        tabIndex={-1}
        aria-hidden="true"
        data-testid={nativeSelectTestId}
        className="kestoCustomSelect__control"
      >
        {allowClearButton && <option value="" />}
        {options.map((option) => (
          <option key={`${typeof option.value}:${option.value}`} value={option.value} />
        ))}
      </select>
      {list.isOpened && Dropdown && (
        <Dropdown
          targetRef={root}
          className={dropdownClassName}
          placement={popupDirection}
          scrollBoxRef={list.setScrollBox}
          onPlacementChange={setPlacement}
          onMouseLeave={() => list.setFocusedIndex(-1)}
          fetching={fetching}
          offsetDistance={dropdownOffsetDistance}
          autoWidth={dropdownAutoWidth}
          forcePortal={forceDropdownPortal}
          noMaxHeight={noMaxHeight}
          autoHideScrollbar={autoHideScrollbar}
          autoHideScrollbarDelay={autoHideScrollbarDelay}
          scrollBoxProps={{
            role: 'listbox',
            id: listId,
            'aria-labelledby': labelledBy,
            'aria-label': rest['aria-label'],
          }}
        >
          {renderDropdown ? renderDropdown({ defaultDropdownContent: optionsList }) : optionsList}
        </Dropdown>
      )}
    </div>
  );
}
