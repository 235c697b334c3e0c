import { useRef } from 'react';
import { useConfroomsPlanner } from '@/components/form-services';
import { AUTOAPPEND_CONFROOMS_TO_LOCATION_ENABLED } from '@/config/constants';
import { useGlobalActionSubscribe } from '@/foundation/state/react';
import { confroomsState } from '@/ui/state';
import { setConfroomOverlaps } from '../store/confrooms-actions';
import { getFreeNames, replaceTrailingNames } from './rooms-texts';

/** Keeps the names of the chosen free rooms at the end of the place. */
export function useLocationAutoAppend(place: string, onChange: (place: string) => void): void {
  const { isConfroomsPlannerOpened } = useConfroomsPlanner();
  const last = useRef<{ text: string; names?: string }>({ text: '' });

  useGlobalActionSubscribe(setConfroomOverlaps, {
    fulfilled() {
      if (!AUTOAPPEND_CONFROOMS_TO_LOCATION_ENABLED || !isConfroomsPlannerOpened) return;
      const { confrooms = {}, initialConfrooms = {}, confroomOverlaps } = confroomsState.get();
      const oldNames = last.current.names ?? getFreeNames(Object.values(initialConfrooms), confroomOverlaps);
      const names = getFreeNames(Object.values(confrooms), confroomOverlaps);
      // Two reports may come before the form is drawn with the text of the first.
      if (names === last.current.names) return;
      const text = replaceTrailingNames(place, oldNames, names);
      if (text !== last.current.text || text !== place) onChange(text);
      last.current = { text, names };
    },
  });
}
