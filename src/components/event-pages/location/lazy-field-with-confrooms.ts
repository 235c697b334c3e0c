import {
  CONFROOMS_USING_CALENDAR_FORM,
  IS_CONF_ROOM_BOOKING_ENABLED,
  IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT,
} from '@/config/constants';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';

export const FieldWithConfrooms = lazyComponent(
  async () => (await import('./field-with-confrooms')).FieldWithConfrooms,
);

const canBookRooms =
  IS_CONF_ROOM_BOOKING_ENABLED || IS_CONF_ROOM_BOOKING_ENABLED_IN_EDIT || CONFROOMS_USING_CALENDAR_FORM;
if (canBookRooms) void FieldWithConfrooms.preload();

/** Where rooms can be booked, the form waits for their row: it would push the others down. */
export function useIsPlaceRowReady(): boolean {
  return useIsLoaded(canBookRooms ? FieldWithConfrooms : undefined);
}
