import { memo } from 'react';
import type { PlaceRowProps } from '@/components/event-form';
import { FieldWithConfrooms } from './lazy-field-with-confrooms';
import { LocationRow } from './location-row';

/** Where the event takes place, and in which meeting rooms. */
export const LocationConfroomsField = memo(function LocationConfroomsField({
  isConfroomsVisible,
  setCurrentFormState: _setCurrentFormState,
  ...props
}: PlaceRowProps) {
  if (isConfroomsVisible) return <FieldWithConfrooms {...props} />;
  const {
    isLocationVisible,
    formMode: _formMode,
    isPastEvent: _isPastEvent,
    onCommonFieldClick: _onClick,
    ...row
  } = props;
  return isLocationVisible && (row.isEditable || row.value) ? <LocationRow {...row} /> : null;
});
