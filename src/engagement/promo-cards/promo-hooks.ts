import { useCallback, useEffect, useState } from 'react';
import { useGlobalState } from '@/foundation/state/react';
import { loadPromoInfo, nativePromoState, recordPromoAction } from './native-promo-state';
import type { PromoConfigEntry } from './promo-config';
import { choosePromoToShow } from './promo-rules';

function useLoadedPromoState() {
  useEffect(() => void loadPromoInfo(), []);
  return useGlobalState(nativePromoState)[0];
}

/**
 * The promo that this screen shows. The choice holds while the screen does: counting the show starts the pause
 * between promos, which would otherwise take the card away the moment it has appeared.
 */
export function useChosenPromo(availablePromoCollection: readonly string[]): PromoConfigEntry | undefined {
  const { promoConfig, storedInfo, isLoaded } = useLoadedPromoState();
  const [chosen, setChosen] = useState<PromoConfigEntry>();
  const due = chosen ?? choosePromoToShow({ promoConfig, storedInfo, isLoaded, availablePromoCollection });
  if (due !== chosen) setChosen(due);
  return due;
}

export function usePromoVisibility(isInitiallyVisible: boolean) {
  const { isLoaded } = useLoadedPromoState();
  const [isVisible, setIsVisible] = useState(isInitiallyVisible);

  useEffect(() => {
    if (isLoaded) setIsVisible(isInitiallyVisible);
  }, [isLoaded, isInitiallyVisible]);

  const hideVisiblePromo = useCallback(
    ({ promoType, skipSave = false }: { promoType: string; skipSave?: boolean }) => {
      setIsVisible(false);
      if (!skipSave) recordPromoAction(promoType, 'hide');
    },
    [],
  );

  return { isVisible, hideVisiblePromo };
}
