/*
 * Draws the onboarding event as a plain hint or as a tinted grid card, depending on its variant,
 * and reports the first time it is shown on a visible page.
 */
import { useEffect } from 'react';
import { getVexor } from '@/telemetry/radar';
import { useDocumentVisibility } from '@/ui/screen';
import { GridEvent } from '../cards/grid-event';
import type { GridEventProps } from '../cards/grid-event-props';
import { isDayAVariant, ONBOARDING_CARD_BACKGROUND } from './onboarding-event';
import styles from './onboarding-grid-event.module.css';

/**
 * Lives in the module, so remounting or turning the day does not report again until the page
 * reloads.
 */
let isShowReported = false;

/** Invites a new user to create an event. A tap goes through it and counts as one on free time. */
export function OnboardingGridEvent({ cell, isTouch, isPassed }: GridEventProps) {
  const { uid, title } = cell.data;
  const isPageVisible = useDocumentVisibility() === 'visible';

  // Stands above the variant's early return, so both variants are reported.
  useEffect(() => {
    if (!isPageVisible || isShowReported) return;
    isShowReported = true;
    getVexor().sendToTrakimo('show_onbr_day', { name: uid });
  }, [isPageVisible, uid]);

  if (isDayAVariant(uid)) return <div className={styles.hint}>{title}</div>;
  return (
    <GridEvent
      cell={cell}
      isTouch={isTouch}
      isPassed={isPassed}
      backgroundColor={ONBOARDING_CARD_BACKGROUND}
      className={styles.card}
    />
  );
}
