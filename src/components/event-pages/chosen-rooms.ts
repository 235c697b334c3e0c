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
