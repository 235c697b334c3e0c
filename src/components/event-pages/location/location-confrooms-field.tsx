import { memo } from 'react';
import type { PlaceRowProps } from '@/components/event-form';
import { LocationRow } from './location-row';

/** Where the event takes place. */
export const LocationConfroomsField = memo(function LocationConfroomsField({
  isLocationVisible,
  isConfroomsVisible: _isConfroomsVisible,
  formMode: _formMode,
  isPastEvent: _isPastEvent,
  onCommonFieldClick: _onCommonFieldClick,
  setCurrentFormState: _setCurrentFormState,
  ...row
}: PlaceRowProps) {
  return isLocationVisible && (row.isEditable || row.value) ? <LocationRow {...row} /> : null;
});
