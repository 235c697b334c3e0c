/*
 * Draws the pressable chips for the rooms of the chosen location and tells the host which of them
 * get chosen. The location and the filters go to `useConfrooms`, the ids it yields go to
 * `useOverlaps`, and each chip gets the overlap info kept under its room's id. The selection
 * itself lives with the parent: a press only hands over a new array. Failure, waiting and an empty
 * result are each drawn in place of the list.
 */
import { range } from 'es-toolkit';
import { useEffect } from 'react';
import { Button, Skeleton, Subhead } from '@/kit';
import { useBookingApi } from '../api/api-provider';
import type { BookingFilters, Confroom, OfficeLocation, RepeatInterval } from '../api/records';
import type { ViewProps } from '../planner/planner-props';
import { useBookingI18n } from '../texts/booking-i18n';
import { messages } from '../texts/messages';
import styles from './chips.module.css';
import { ConfroomChip } from './confroom-chip';

const SKELETON_CHIPS = 10;

interface ConfroomChipListProps
  extends Pick<
    ViewProps,
    | 'confrooms'
    | 'calendarEntry'
    | 'unansweredEntry'
    | 'isPlannerOpen'
    | 'onConfroomsChange'
    | 'onConfroomToggle'
    | 'onOfferedTimesMissing'
  > {
  /**
   * Null while no location is chosen; the skeleton is drawn for that time.
   */
  selectedLocation: OfficeLocation | null;
  filters: BookingFilters;
  repeats: readonly RepeatInterval[];
  isOfficesLoading: boolean;
  isLocationsLoading: boolean;
  isLocationsFetchError: boolean;
  onRetryLocations: () => void;
}

/** The rooms of a location that pass the filters. */
export function ConfroomChipList({ confrooms, selectedLocation, repeats, ...props }: ConfroomChipListProps) {
  const { i18n } = useBookingI18n();
  const { useConfrooms, useOverlaps } = useBookingApi();
  const { data: offered = [], isLoading, isError, refetch } = useConfrooms(selectedLocation, props.filters);
  const overlaps = useOverlaps(
    offered.map(({ id }) => id),
    { ...props.calendarEntry, repeats, unansweredUid: props.unansweredEntry?.eventUid },
    props.isPlannerOpen,
  );

  const { isPlannerOpen, onOfferedTimesMissing } = props;
  // A closed planner and an empty offer both count as nothing missing.
  const areTimesMissing = isPlannerOpen && offered.length > 0 && overlaps.isMissing;
  useEffect(() => onOfferedTimesMissing?.(areTimesMissing), [areTimesMissing, onOfferedTimesMissing]);

  // Compared by id, since the host's room and the loaded one may be different objects.
  const isSelected = (confroom: Confroom) => confrooms.some(({ id }) => id === confroom.id);
  // With rooms 1 and 2 chosen, pressing 2 hands over [1] and then reports room 2 with `false`;
  // pressing 3 hands over [1, 2, 3] and reports `true`.
  const toggle = (confroom: Confroom) => {
    const wasSelected = isSelected(confroom);
    props.onConfroomsChange(
      wasSelected ? confrooms.filter(({ id }) => id !== confroom.id) : [...confrooms, confroom],
    );
    props.onConfroomToggle?.(confroom, !wasSelected);
  };

  // The order of these checks matters: `offered` falls back to `[]` when there is no data, so
  // testing its length first would claim that no room passes the filters. A failure of the
  // locations goes before one of the rooms, and the button repeats the request that the text
  // names.
  if (props.isLocationsFetchError || isError) {
    return (
      <div className={styles.message}>
        <Subhead Component="p" role="alert">
          {i18n(props.isLocationsFetchError ? 'locationsFetchError' : 'confroomsFetchError')}
        </Subhead>
        <Button
          size="m"
          mode="tertiary"
          onClick={props.isLocationsFetchError ? props.onRetryLocations : () => void refetch()}
        >
          {messages.retry}
        </Button>
      </div>
    );
  }
  if (isLoading || props.isOfficesLoading || props.isLocationsLoading || !selectedLocation) {
    return (
      <div aria-busy className={styles.list}>
        {range(SKELETON_CHIPS).map((index) => (
          <Skeleton key={index} width={50} height={28} borderRadius={8} margin="8px 0" />
        ))}
      </div>
    );
  }
  if (offered.length === 0) {
    return (
      <Subhead Component="p" role="status" className={styles.message}>
        {i18n('noConfroomsWithGivenFilters')}
      </Subhead>
    );
  }
  return (
    <fieldset aria-label={messages.confrooms} className={styles.list}>
      {offered.map((confroom) => (
        <ConfroomChip
          key={confroom.id}
          confroom={confroom}
          overlapsInfo={overlaps.data[confroom.id]}
          isSelected={isSelected}
          onSelect={toggle}
        />
      ))}
    </fieldset>
  );
}
