import { type MouseEvent, type ReactNode, useEffect } from 'react';
import { useLatestCallback } from '@/foundation/state/react';
import {
  CustomSelect,
  CustomSelectOption,
  type CustomSelectProps,
  classNames,
  type RenderOptionProps,
  type SelectOption,
  Separator,
} from '@/kit';
import { Icon20Dropdown } from '@/kit/icons';
import { useBackToCloseList } from '@/ui/native';
import { getTestIdProps, onlyInAutotest } from '@/ui/test-attributes';
import styles from './fixed-select.module.css';

export interface FixedSelectProps<Option extends SelectOption = SelectOption>
  extends Omit<CustomSelectProps<Option>, 'labelTextTestId' | 'nativeSelectTestId'> {
  onMenuOpen?: () => void;
  containerTestId?: string;
  /** Begins the test ids of the options, and is part of those of the chosen text and the native select. */
  optionsTestIdPrefix?: string;
  /** The least width of the list, in pixels. */
  optionWidth?: number;
  /** A mark before an option's text, in the list only. */
  renderOptionMark?: (option: Option) => ReactNode;
  optionsStyle?: 'normal' | 'large';
  /** For a row of a form: the text starts at the column's edge, and the list is not cut off by the form's scrolling. */
  isFlush?: boolean;
  /** A line above the last option. */
  dropdownHrLastElement?: boolean;
  /** Hears whether the form around may scroll: not while the list is open. */
  handleScrollChange?: (isScrollEnabled: boolean) => void;
}

/** A select without a frame, as headers and the rows of a form have it. */
export function FixedSelect<Option extends SelectOption = SelectOption>({
  onClick,
  onMenuOpen,
  onOpen,
  onClose,
  className,
  containerTestId,
  optionsTestIdPrefix,
  optionWidth,
  optionsStyle,
  renderOptionMark,
  dropdownHrLastElement,
  handleScrollChange,
  isFlush = false,
  ...rest
}: FixedSelectProps<Option>) {
  const lastOption = rest.options?.[rest.options.length - 1];

  const setIsOpen = useBackToCloseList();
  const releaseScroll = useLatestCallback(() => handleScrollChange?.(true));
  // An open list may go with its row, as when a reminder is taken away on another device.
  useEffect(() => releaseScroll, [releaseScroll]);

  const handleClick = (event: MouseEvent<HTMLElement>) => {
    onClick?.(event);
    onMenuOpen?.();
  };
  const renderOption = ({ option, ...optionProps }: RenderOptionProps<Option>) => (
    <>
      {dropdownHrLastElement && option === lastOption && <Separator className={styles.separator} />}
      <CustomSelectOption
        {...optionProps}
        before={renderOptionMark?.(option)}
        className={classNames(optionsStyle === 'large' && styles.largeOption)}
        {...getTestIdProps(`${optionsTestIdPrefix}-option-${[option.value].flat()[0]}`)}
      />
    </>
  );

  return (
    <div
      className={classNames(styles.container, isFlush && styles.flush, className)}
      {...getTestIdProps(containerTestId)}
    >
      <CustomSelect
        forceDropdownPortal={isFlush}
        icon={<Icon20Dropdown className={styles.icon} />}
        popupDirection="bottom-start"
        dropdownAutoWidth
        renderOption={renderOption}
        renderDropdown={({ defaultDropdownContent }) => (
          <div className={styles.options} style={{ minWidth: optionWidth }}>
            {defaultDropdownContent}
          </div>
        )}
        {...rest}
        selectType="plain"
        dropdownOffsetDistance={4}
        dropdownClassName={styles.dropdown}
        className={styles.select}
        labelTextTestId={onlyInAutotest(`${optionsTestIdPrefix}-select-label`)}
        nativeSelectTestId={onlyInAutotest(`native-${optionsTestIdPrefix}-select`)}
        onClick={handleClick}
        onOpen={() => {
          setIsOpen(true);
          handleScrollChange?.(false);
          onOpen?.();
        }}
        onClose={() => {
          setIsOpen(false);
          releaseScroll();
          onClose?.();
        }}
      />
    </div>
  );
}
