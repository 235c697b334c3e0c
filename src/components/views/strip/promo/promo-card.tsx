/*
 * Draws one promo card: texts, an action button, a picture and a close button. The promo's type
 * selects a fixed look, while the content, sizes and both handlers come from the parent, so the
 * card keeps no state of its own. Sizes and backgrounds reach the stylesheet as CSS variables.
 */
import type { ReactNode } from 'react';
import { NativePromoType } from '@/engagement/promo-cards';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, Headline, IconButton, type StyleWithVariables, Text } from '@/kit';
import { Icon16Cancel, Icon24Gift } from '@/kit/icons';
import { useIsDarkTheme } from '@/ui/theme';
import { messages } from '../messages';
import styles from './promo-card.module.css';

interface CardLook {
  background: string;
  darkBackground: string;
  /**
   * Stands before the button's text; without it the button has text alone.
   */
  buttonIcon?: ReactNode;
  /**
   * Draws the description as a second headline instead of plain text.
   */
  isSubtitleBold?: boolean;
}

/**
 * Keyed by promo type. A type without an entry draws nothing, so a new promo needs a look here as
 * well as its content.
 */
const LOOKS: Record<string, CardLook> = {
  [NativePromoType.CONGRATULATIONS_NEW_YEAR]: {
    background: '#EBF2FF',
    darkBackground:
      'linear-gradient(103deg, #303030 1.9%, rgba(0, 0, 0, 0.11) 87.43%, rgba(15, 15, 15, 0.00) 131.2%), #2D2D2D',
    buttonIcon: <Icon24Gift width={16} height={16} />,
    isSubtitleBold: true,
  },
  [NativePromoType.SUPERAPP_WIDGET]: { background: '#E8EFFF', darkBackground: '#26262B' },
};

interface PromoCardProps {
  type: string;
  cardTitle: string;
  cardDescription: string;
  submitBtnTitle: string;
  imageSrc: string;
  /**
   * Plain numbers in pixels; the unit is added when the CSS variables are written.
   */
  heightPromo: number;
  marginPromo: number;
  handleAdd: () => void;
  handleClose: () => void;
}

export function PromoCard({
  type,
  cardTitle,
  cardDescription,
  submitBtnTitle,
  imageSrc,
  heightPromo,
  marginPromo,
  handleAdd,
  handleClose,
}: PromoCardProps) {
  // Called before the early return below, since React needs the same hooks in the same order on
  // each render.
  const { isDarkTheme } = useIsDarkTheme();
  const look = LOOKS[type];
  if (!look) return null;

  // Both backgrounds go along in either theme; what the theme switches is the `dark` class.
  const style: StyleWithVariables = {
    '--promo-height': `${heightPromo}px`,
    '--promo-margin': `${marginPromo}px`,
    '--background': look.background,
    '--background-dark': look.darkBackground,
  };
  return (
    <aside className={classNames(styles.card, isDarkTheme && styles.dark)} style={style}>
      <div className={styles.texts}>
        <Headline level="1" weight="2">
          {cardTitle}
        </Headline>
        {look.isSubtitleBold ? (
          <Headline level="1" weight="2">
            {cardDescription}
          </Headline>
        ) : (
          <Text className={styles.description}>{cardDescription}</Text>
        )}
        <div className={styles.button}>
          <Button
            appearance="accent-invariable"
            mode="primary"
            size="s"
            before={look.buttonIcon}
            onClick={handleAdd}
          >
            {submitBtnTitle}
          </Button>
        </div>
      </div>
      <img className={styles.picture} src={imageSrc} alt="" />
      <div className={styles.close}>
        <IconButton label={formatMessage(messages.closePromo)} onClick={handleClose}>
          <Icon16Cancel />
        </IconButton>
      </div>
    </aside>
  );
}
