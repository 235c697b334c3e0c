import { canBookRooms } from '@/components/form-services';
import { lazyComponent, useIsLoaded } from '@/shell/lazy';

export const FieldWithConfrooms = lazyComponent(
  async () => (await import('./field-with-confrooms')).FieldWithConfrooms,
);

if (canBookRooms) void FieldWithConfrooms.preload();

/** Where rooms can be booked, the form waits for their row: it would push the others down. */
export function useIsPlaceRowReady(): boolean {
  return useIsLoaded(canBookRooms ? FieldWithConfrooms : undefined);
}
