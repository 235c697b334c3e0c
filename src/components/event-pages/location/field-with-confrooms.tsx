/*
 * Chooses what stands for the place of an event: the row with the rooms planner, the plain text
 * input, the row for intranet booking, or nothing. Flags from the rooms store, the form and the
 * config decide between the planner and the intranet row, which exclude each other. Taps are kept
 * in local state, and the next render turns them into an opened input with the focus in it.
 */
import { useState } from 'react';
import type { PlaceRowProps } from '@/components/event-form';
import { useConfroomsPlanner, useEventFormState } from '@/components/form-services';
import {
  CONFROOMS_USING_CALENDAR_FORM,
  CONFROOMS_USING_CALENDAR_FORM_READONLY,
  IS_CONF_ROOM_BOOKING_ENABLED,
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT,
  IS_CORP_USER,
} from '@/config/constants';
import { LocationWithConfroomsPlanner } from '../rooms/field/location-with-confrooms-planner';
import { LocationWithIntranetConfroom } from '../rooms/field/location-with-intranet-confroom';
import { useBookedRooms } from '../rooms/field/use-booked-rooms';
import { useIsAnswerDue } from '../rooms/field/use-confrooms-loading-flag';
import { useLocationAutoAppend } from '../rooms/field/use-location-auto-append';
import { useConfroomsField } from '../rooms/store/use-confrooms-field';
import { LocationRow } from './location-row';

export function FieldWithConfrooms({
  isLocationVisible,
  formMode,
  isPastEvent,
  onCommonFieldClick,
  ...row
}: PlaceRowProps) {
  const { hasConfrooms } = useEventFormState().currentFormState;
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const isBooked = useBookedRooms().length > 0;
  const hasRooms = useConfroomsField('confrooms') !== undefined || isBooked;
  const isEnabled = useConfroomsField('isConfroomsEnabled');
  const isAsking = useConfroomsField('isConfroomsEnabledLoading');
  // A question still on its way counts as a yes, so the planner's row is there before the answer.
  // The read-only setting alone is not enough: it needs rooms to show.
  const hasPlanner =
    (CONFROOMS_USING_CALENDAR_FORM || (CONFROOMS_USING_CALENDAR_FORM_READONLY && hasRooms)) &&
    (isEnabled || isAsking);
  const [promptTapped, setPromptTapped] = useState(false);
  const [locationWordTapped, setLocationWordTapped] = useState(false);
  useLocationAutoAppend(row.value, row.onChange);

  // For good: the input must not turn into the prompt when its last letter is deleted.
  const [roomsRevealed, setRoomsRevealed] = useState(false);
  // React repeats a render at once when state is set in it. The `!roomsRevealed` guard ends this
  // after one round, as nothing sets the flag back.
  if (!roomsRevealed && (promptTapped || row.value || hasConfrooms || hasRooms || isConfroomsPlannerOpened))
    setRoomsRevealed(true);

  // One line comes in the skeleton's place, whatever the answer. A slow one must not keep the place from being typed.
  const isSkeletonAlone = useIsAnswerDue(isAsking) && !roomsRevealed;
  const isBookingOn =
    formMode === 'create' ? IS_CONF_ROOM_BOOKING_ENABLED : IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT;
  const hasIntranet = !hasPlanner && row.isEditable && IS_CORP_USER && !isPastEvent && isBookingOn;
  // Stands below the last hook: an earlier return would change the number of hooks between
  // renders.
  if (!hasPlanner && !row.isEditable && !row.value) return null;

  // With the intranet row, an empty place and no tap yet, this is false and that row stands alone.
  // A tap sets `promptTapped`, the next render reveals the input, and it mounts with the focus.
  // With neither planner nor intranet row, the input is there from the start.
  const hasOwnRows = roomsRevealed || (hasPlanner ? isAsking || !isLocationVisible : !hasIntranet);
  const variant = {
    isConfroomFieldVisible: hasOwnRows,
    onLocationClick: () => setLocationWordTapped(true),
    onFieldClick: () => {
      setPromptTapped(true);
      onCommonFieldClick();
    },
  };
  // Whatever a late answer says of the rooms, the place stays the same input: somebody may be typing in it.
  return (
    <>
      {hasPlanner && <LocationWithConfroomsPlanner {...variant} isEditable={row.isEditable} />}
      {isLocationVisible && hasOwnRows && !(hasPlanner && isSkeletonAlone) && (
        <LocationRow
          {...row}
          autoFocus={hasPlanner ? locationWordTapped : hasIntranet && promptTapped}
          onFocus={() => setRoomsRevealed(true)}
        />
      )}
      {hasIntranet && <LocationWithIntranetConfroom {...variant} />}
    </>
  );
}
