/*
 * Draws the content of the emoji popover: a button for no emoji, then one button for each entry of
 * EMOJI_LIST. It holds no state; a click passes the symbol, or null, to onChoose, and closing is
 * left to the caller.
 */
import { customScroll } from '@/components/controls';
import { EMOJI_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { classNames } from '@/kit';
import { Icon24Declined } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import { EMOJI_LIST } from './emoji-list';
import styles from './title.module.css';

/**
 * The place in the list serves as the key, so entries need not differ in id or symbol. It is
 * stable because the list is built once, when the module loads.
 */
const CHOICES = EMOJI_LIST.map((entry, place) => ({ ...entry, key: place }));

/** Null stands for no emoji. */
export function EmojiOverlay({ onChoose }: { onChoose: (symbol: string | null) => void }) {
  // Symbols are handed over just as they stand in the list.
  return (
    <div className={styles.overlay} {...getTestIdProps(EMOJI_TEST_IDS.OVERLAY)}>
      <div className={classNames(styles.list, customScroll)}>
        <button
          type="button"
          className={styles.choice}
          aria-label={formatMessage(messages.noEmoji)}
          onClick={() => onChoose(null)}
        >
          <Icon24Declined width={20} height={20} {...getTestIdProps(EMOJI_TEST_IDS.DELETED)} />
        </button>
        {CHOICES.map(({ key, id, symbol }) => (
          <button
            key={key}
            type="button"
            className={styles.choice}
            data-id={id}
            onClick={() => onChoose(symbol)}
          >
            {symbol}
          </button>
        ))}
      </div>
    </div>
  );
}
