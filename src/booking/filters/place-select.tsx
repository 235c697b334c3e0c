/*
 * Draws a labelled select for places known by numeric ids, and converts an office or a location to
 * its option. The chosen id is owned by the parent. While the places load, the open list shows
 * skeleton rows instead of options.
 */
import { CustomSelectOption, EllipsisText, Select, type SelectOption, Skeleton } from '@/kit';
import type { Office, OfficeLocation } from '../api/records';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { useBookingI18n } from '../texts/booking-i18n';
import styles from './filters.module.css';

export interface PlaceOption extends SelectOption {
  value: number;
  label: string;
}

export function toSelectOption({ id, name }: Office | OfficeLocation): PlaceOption {
  return { value: id, label: name };
}

interface PlaceSelectProps {
  label: string;
  testId: string;
  options: PlaceOption[];
  value: number | null;
  isLoading: boolean;
  /**
   * One skeleton row is drawn for each width, and the width is also the row's React key, so widths
   * must not repeat within the array.
   */
  skeletonWidths: readonly string[];
  onChange: (id: number) => void;
}

/** Chooses an office, or a location in it. */
export function PlaceSelect({
  label,
  testId,
  options,
  value,
  isLoading,
  skeletonWidths,
  onChange,
}: PlaceSelectProps) {
  const { i18n } = useBookingI18n();
  const skeleton = skeletonWidths.map((width) => (
    <CustomSelectOption key={width}>
      <div className={styles.skeleton}>
        <Skeleton width={width} />
      </div>
    </CustomSelectOption>
  ));

  // A null value leaves nothing selected, and only then is there a placeholder. The changed value
  // is put through `Number`, because form values are strings and `onChange` promises a numeric id.
  return (
    <div className={styles.select}>
      <Select
        aria-label={label}
        options={options}
        value={value ?? ''}
        // Once there is a choice, "loading" would be one more line of the platform's list.
        placeholder={value === null ? i18n('loading') : undefined}
        multiline
        dropdownAutoWidth
        forceDropdownPortal={false}
        dropdownOffsetDistance={4}
        renderOption={({ option, children: _children, ...rest }) => (
          <CustomSelectOption {...rest} {...testIdAttribute(TEST_IDS.option(option.value))}>
            <EllipsisText>{option.label}</EllipsisText>
          </CustomSelectOption>
        )}
        renderDropdown={({ defaultDropdownContent }) => (isLoading ? skeleton : defaultDropdownContent)}
        onChange={(event) => onChange(Number(event.target.value))}
        {...testIdAttribute(testId)}
      />
    </div>
  );
}
