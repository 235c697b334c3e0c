/*
 * Shows the bubble that advertises notes, with a cross to close it. Whether it is visible is
 * decided by the parent, so mounting counts as one showing.
 */
import { useEffect } from 'react';
import { ExtendedIconButton } from '@/components/controls';
import { InAppPromoType } from '@/config';
import { increasePromoCounter } from '@/engagement/promo-cards';
import { formatMessage } from '@/foundation/messages';
import { Icon16Cancel } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { Bubble } from '../layout/bubble';
import { messages } from './messages';
import styles from './notes.module.css';

export function EventNotePromo({ onClosePromo }: { onClosePromo: (byCross: boolean) => void }) {
  // The empty dependency list ties the telemetry event and the counter to mounting, not to
  // re-renders. The counter's promise is not awaited.
  useEffect(() => {
    getVexor().send('show_promo_create_note_from_event');
    void increasePromoCounter({ type: InAppPromoType.EVENT_NOTE });
  }, []);

  // The `data-note-promo` mark on the cross lets the form's focus listener recognise it and leave
  // the promo open until the click arrives.
  return (
    <div className={styles.promo}>
      <Bubble
        title={formatMessage(messages.promoTitle)}
        text={formatMessage(messages.promoText)}
        after={
          <ExtendedIconButton
            type="button"
            icon={<Icon16Cancel />}
            aria-label={formatMessage(messages.closePromo)}
            data-note-promo
            onClick={() => onClosePromo(true)}
          />
        }
      />
    </div>
  );
}
