import { confroomsState } from '@/client/state';

/** The form's meeting rooms as the statistics name them. */
export function describeChosenRooms(): string[] {
  return Object.values(confroomsState.get().confrooms ?? {}).map(({ name, location }) =>
    [name, location?.name, location?.office?.name, location?.office?.town?.name].filter(Boolean).join(', '),
  );
}

/** Until it is known whether the rooms are free, a save could book a busy one. */
export function areRoomsBeingChecked(): boolean {
  const { isConfroomOverlapsLoading, isRecurrenceDatesLoading } = confroomsState.get();
  return isConfroomOverlapsLoading || isRecurrenceDatesLoading;
}

/** False while the form's list of rooms may be empty only because nobody could fill it. */
export function areRoomsKnown(): boolean {
  const { isConfroomsEnabled, isConfroomsLoading, isConfroomsLoadingError } = confroomsState.get();
  return isConfroomsEnabled && !isConfroomsLoading && !isConfroomsLoadingError;
}
