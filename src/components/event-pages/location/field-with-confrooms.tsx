import { useState } from 'react';
import type { PlaceRowProps } from '@/components/event-form';
import { useConfroomsPlanner, useEventFormState } from '@/components/services';
import {
  CONFROOMS_USING_CALENDAR_FORM,
  CONFROOMS_USING_CALENDAR_FORM_READONLY,
  IS_CONF_ROOM_BOOKING_ENABLED,
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT,
  IS_CORP_USER,
} from '@/config/constants';
import { LocationWithConfroomsPlanner } from '../rooms/field/location-with-confrooms-planner';
import { LocationWithIntranetConfroom } from '../rooms/field/location-with-intranet-confroom';
import { useLocationAutoAppend } from '../rooms/field/use-location-auto-append';
import { useConfroomsField } from '../rooms/store/use-confrooms-field';
import { LocationRow } from './location-row';

function useHasPlanner(hasRooms: boolean): boolean {
  const isEnabled = useConfroomsField('isConfroomsEnabled');
  const isAsking = useConfroomsField('isConfroomsEnabledLoading');
  return (
    (CONFROOMS_USING_CALENDAR_FORM || (CONFROOMS_USING_CALENDAR_FORM_READONLY && hasRooms)) &&
    (isEnabled || isAsking)
  );
}

export function FieldWithConfrooms({
  isLocationVisible,
  formMode,
  isPastEvent,
  onCommonFieldClick,
  ...row
}: Omit<PlaceRowProps, 'isConfroomsVisible' | 'setCurrentFormState'>) {
  const { hasConfrooms } = useEventFormState().currentFormState;
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const hasRooms = useConfroomsField('confrooms') !== undefined;
  const hasPlanner = useHasPlanner(hasRooms);
  const [promptTapped, setPromptTapped] = useState(false);
  const [locationWordTapped, setLocationWordTapped] = useState(false);
  useLocationAutoAppend(row.value, row.onChange);

  // For good: the input must not turn into the prompt when its last letter is deleted.
  const [roomsRevealed, setRoomsRevealed] = useState(false);
  if (!roomsRevealed && (promptTapped || row.value || hasConfrooms || hasRooms || isConfroomsPlannerOpened))
    setRoomsRevealed(true);

  const renderLocation = (autoFocus: boolean) =>
    isLocationVisible && (
      <LocationRow {...row} autoFocus={autoFocus} onFocus={() => setRoomsRevealed(true)} />
    );
  const variant = {
    isConfroomFieldVisible: roomsRevealed,
    onLocationClick: () => setLocationWordTapped(true),
    onFieldClick: () => {
      setPromptTapped(true);
      onCommonFieldClick();
    },
  };

  if (hasPlanner) {
    return (
      <LocationWithConfroomsPlanner
        {...variant}
        isEditable={row.isEditable}
        locationField={renderLocation(locationWordTapped)}
      />
    );
  }
  if (!row.isEditable && !row.value) return null;
  const isBookingOn =
    formMode === 'create' ? IS_CONF_ROOM_BOOKING_ENABLED : IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT;
  if (!row.isEditable || !IS_CORP_USER || isPastEvent || !isBookingOn) return renderLocation(false);
  return <LocationWithIntranetConfroom {...variant} locationField={renderLocation(promptTapped)} />;
}
