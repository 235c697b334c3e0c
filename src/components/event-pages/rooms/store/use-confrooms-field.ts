import { useSyncExternalStore } from 'react';
import { type ConfroomsState, confroomsState } from '@/ui/state';

const subscribe = (listener: () => void) => confroomsState.subscribe(listener);

/** One field: the checks that run every few seconds do not redraw those who read another. */
export function useConfroomsField<Field extends keyof ConfroomsState>(field: Field): ConfroomsState[Field] {
  return useSyncExternalStore(subscribe, () => confroomsState.get()[field]);
}
