/*
 * Chooses a promo, picks its texts and picture for the platform and theme, and hands them to
 * `PromoCard`. While a promo is visible, its type drives an effect that reports and counts the
 * show and publishes the card's height on the document. Closing the card or pressing its button
 * reports the act and hides the promo.
 */
import { memo, useEffect } from 'react';
import { isIOS } from '@/config';
import {
  increasePromoCounter,
  NativePromoType,
  useChosenPromo,
  usePromoVisibility,
} from '@/engagement/promo-cards';
import { getVexor } from '@/telemetry/radar';
import { useIsDarkTheme } from '@/ui/theme';
import { PromoCard } from './promo-card';
import { runNativePromoAction } from './run-native-promo-action';

const PROMO_TYPES = Object.values(NativePromoType);
const PROMO_NUMBERS: Record<string, number> = {
  [NativePromoType.SUPERAPP_WIDGET]: 1,
  [NativePromoType.CONGRATULATIONS_NEW_YEAR]: 2,
};
const CARD_HEIGHT_PX = 130;
const CARD_MARGIN_PX = 12;
const HEIGHT_VARIABLE = '--superapp-promo-card-height';

function sendPromoStat(name: string, type: string): void {
  getVexor().sendToTrakimo(name, { promotype: PROMO_NUMBERS[type], type });
}

export const PromoCardContainer = memo(function PromoCardContainer() {
  const { isDarkTheme } = useIsDarkTheme();
  const promo = useChosenPromo(PROMO_TYPES);
  const { isVisible, hideVisiblePromo } = usePromoVisibility(Boolean(promo));
  // Turns undefined on hiding, which makes the effect below clean up.
  const type = isVisible ? promo?.type : undefined;

  // Depends on the type alone, so a change of theme or another redraw does not count a second
  // show.
  useEffect(() => {
    if (!type) return;
    sendPromoStat('Promo_Show', type);
    void increasePromoCounter({ type });
    const { style } = document.documentElement;
    // The margin counts above and below: 130 + 2 * 12 gives 154px.
    style.setProperty(HEIGHT_VARIABLE, `${CARD_HEIGHT_PX + 2 * CARD_MARGIN_PX}px`);
    return () => void style.removeProperty(HEIGHT_VARIABLE);
  }, [type]);

  // The iOS content replaces the default as a whole; a field it lacks is not filled in from the
  // default.
  const { title, description, submitBtnTitle, imgUrl, imgUrlDark } =
    (isIOS() && promo?.ios) || promo?.default || {};
  const picture = (isDarkTheme && imgUrlDark) || imgUrl;
  if (!type || !title || !description || !submitBtnTitle || !picture) return null;

  const hide = (statistic: string) => {
    sendPromoStat(statistic, type);
    hideVisiblePromo({ promoType: type });
  };
  return (
    <PromoCard
      type={type}
      cardTitle={title}
      cardDescription={description}
      submitBtnTitle={submitBtnTitle}
      imageSrc={picture}
      heightPromo={CARD_HEIGHT_PX}
      marginPromo={CARD_MARGIN_PX}
      handleAdd={() => {
        // Hidden before the action runs, because the action may navigate this very window away.
        hide('Promo_Click');
        runNativePromoAction({ type });
      }}
      handleClose={() => hide('Promo_Close')}
    />
  );
});
