import type { EventFormSlots } from '@/components/event-form';
import { LocationConfroomsField } from './location/location-confrooms-field';

/** The rows that the create and the edit page lend to the form. */
export const formSlots: EventFormSlots = {
  PlaceRow: LocationConfroomsField,
};
