import { useEffect, useState } from 'react';
import { DESCRIPTION_INPUT_TEST_ID, InAppPromoType } from '@/config';
import { CLOSE_NOTE_PROMO_OUTSIDE } from '@/config/constants';
import { useChosenPromo, usePromoVisibility } from '@/engagement/promo-cards';
import { listen } from '@/foundation/functions';
import { getVexor } from '@/telemetry/radar';
import type { EventNoteProps } from './use-event-note-props';

const promoType = InAppPromoType.EVENT_NOTE;
const FIELDS_THAT_KEEP_THE_PROMO = ['form-title', DESCRIPTION_INPUT_TEST_ID];

export function useEventNotePromo(note?: EventNoteProps) {
  const isEnabled = Boolean(note?.isEventNoteEnabled);
  const [wasAskedFor, setWasAskedFor] = useState(false);
  const isChosen = useChosenPromo(Object.values(InAppPromoType))?.type === promoType;
  const { isVisible, hideVisiblePromo } = usePromoVisibility(isChosen);
  const [isLate, setIsLate] = useState(false);
  const isVisiblePromo = isVisible && !isLate && Boolean(note?.canShowPromo);

  useEffect(() => {
    if (!isEnabled || isVisiblePromo) return undefined;
    // The rows below make room for it. Once the form is in use, they may not move under the finger.
    return listen(document, 'pointerdown', () => setIsLate(true), { capture: true, once: true });
  }, [isEnabled, isVisiblePromo]);

  useEffect(() => {
    if (!CLOSE_NOTE_PROMO_OUTSIDE || !isVisiblePromo) return undefined;
    return listen(document.getElementById('event-form'), 'focusin', ({ target }) => {
      // The promo's own cross takes the focus before it is clicked.
      if (!(target instanceof Element) || target.closest('[data-note-promo]')) return;
      if (!FIELDS_THAT_KEEP_THE_PROMO.includes(target.id)) hideVisiblePromo({ promoType, skipSave: true });
    });
  }, [isVisiblePromo, hideVisiblePromo]);

  function closePromo(byCross = true): void {
    getVexor().send(
      byCross ? 'close_promo_create_note_from_event' : 'close_action_promo_create_note_from_event',
    );
    hideVisiblePromo({ promoType });
  }

  return {
    isVisiblePromo,
    // A note may also come after the form has opened, with the full event.
    isEventNoteShown: isEnabled && (wasAskedFor || Boolean(note?.formNote?.uid)),
    closePromo,
    forceHideEventNoteButton: () => setWasAskedFor(false),
    handleDescriptionFocus: () => {
      if (isVisiblePromo) closePromo(false);
      setWasAskedFor(true);
    },
  };
}
