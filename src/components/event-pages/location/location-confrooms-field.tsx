import { memo } from 'react';
import type { PlaceRowProps } from '@/components/event-form';
import { FieldWithConfrooms } from './lazy-field-with-confrooms';
import { LocationRow } from './location-row';

/** Where the event takes place, and in which meeting rooms. */
export const LocationConfroomsField = memo(function LocationConfroomsField(props: PlaceRowProps) {
  if (props.isConfroomsVisible) return <FieldWithConfrooms {...props} />;
  return props.isLocationVisible && (props.isEditable || props.value) ? <LocationRow {...props} /> : null;
});
