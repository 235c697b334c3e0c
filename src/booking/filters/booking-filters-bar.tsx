/*
 * Lays out the row of controls that narrows the rooms: an office select, a location select, an
 * optional button for other offices, and the filter menu. It holds no state: the values come in
 * through props, and each choice goes straight back through a handler, the filter ones being
 * passed on to `FilterMenu` untouched.
 */
import { Button, Text } from '@/kit';
import { TEST_IDS, testIdAttribute } from '../test-attributes';
import { useBookingI18n } from '../texts/booking-i18n';
import { messages } from '../texts/messages';
import { FilterMenu, type FilterMenuProps } from './filter-menu';
import styles from './filters.module.css';
import { type PlaceOption, PlaceSelect } from './place-select';

interface BookingFiltersBarProps extends FilterMenuProps {
  officesOptions: PlaceOption[];
  locationsOptions: PlaceOption[];
  /**
   * Null while nothing is chosen, which `PlaceSelect` shows as loading.
   */
  selectedOffice: number | null;
  selectedLocation: number | null;
  isOfficesLoading: boolean;
  isLocationsLoading: boolean;
  /**
   * Left out, it counts as true. The planner sends false when the locations could not be loaded,
   * and the chip list then shows the error and the retry button.
   */
  showLocationsSelect?: boolean;
  handleOfficeChange: (id: number) => void;
  handleLocationChange: (id: number) => void;
  /**
   * Without this handler the button is not drawn at all.
   */
  onOtherOfficesClick?: () => void;
}

export function BookingFiltersBar({
  showLocationsSelect = true,
  onOtherOfficesClick,
  ...props
}: BookingFiltersBarProps) {
  const { i18n } = useBookingI18n();
  // The location select counts as loading while the offices are, since the locations asked for
  // depend on the chosen office.
  return (
    <div className={styles.bar}>
      <Text weight="3" className={styles.label}>{`${i18n('chosenLocation')}: `}</Text>
      <div className={styles.selects}>
        <PlaceSelect
          label={messages.office}
          testId={TEST_IDS.officesSelect}
          options={props.officesOptions}
          value={props.selectedOffice}
          isLoading={props.isOfficesLoading}
          skeletonWidths={['75%', '35%']}
          onChange={props.handleOfficeChange}
        />
        {showLocationsSelect && (
          <PlaceSelect
            label={messages.location}
            testId={TEST_IDS.locationsSelect}
            options={props.locationsOptions}
            value={props.selectedLocation}
            isLoading={props.isOfficesLoading || props.isLocationsLoading}
            skeletonWidths={['100%', '60%']}
            onChange={props.handleLocationChange}
          />
        )}
      </div>
      {onOtherOfficesClick && (
        <Button
          size="m"
          mode="tertiary"
          appearance="neutral"
          className={styles.other}
          onClick={onOtherOfficesClick}
          {...testIdAttribute(TEST_IDS.otherOffices)}
        >
          {i18n('otherOffices')}
        </Button>
      )}
      <FilterMenu
        filters={props.filters}
        onSwitchFilterChange={props.onSwitchFilterChange}
        onCapacityFilterChange={props.onCapacityFilterChange}
      />
    </div>
  );
}
