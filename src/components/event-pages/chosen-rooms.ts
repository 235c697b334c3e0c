import type { Confroom } from '@/booking';
import { confroomsState } from '@/ui/state';

export function describeConfroom({ name, location }: Confroom): string {
  return [name, location?.name, location?.office?.name, location?.office?.town?.name]
    .filter(Boolean)
    .join(', ');
}

/** The form's meeting rooms as the statistics name them. */
export function describeChosenRooms(): string[] {
  return Object.values(confroomsState.get().confrooms ?? {}).map(describeConfroom);
}

/** False while the form's list of rooms may be empty only because nobody could fill it. */
export function areRoomsKnown(): boolean {
  const { isConfroomsEnabled, isConfroomsLoading, isConfroomsLoadingError } = confroomsState.get();
  return isConfroomsEnabled && !isConfroomsLoading && !isConfroomsLoadingError;
}
