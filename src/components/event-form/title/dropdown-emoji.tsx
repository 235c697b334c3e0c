/*
 * Shows the emoji of a title as a button and opens a popover with the list to choose from. Whether
 * the list is open is held in DropdownEmoji, and the popover's requests to change that go through
 * handleShownChange, which admits the organizer alone and waits for the code of the list. A choice
 * is handed to onChangeEmoji and closes the list.
 */
import { useState } from 'react';
import { EMOJI_TEST_IDS } from '@/components/form-model';
import { formatMessage } from '@/foundation/messages';
import { Popover } from '@/kit';
import { Icon24Smile } from '@/kit/icons';
import { lazyComponent } from '@/shell/lazy';
import { useBackToClose } from '@/ui/native';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from '../messages';
import styles from './title.module.css';

/**
 * Loaded apart from the form; handleShownChange calls preload before the list is shown.
 */
const EmojiOverlay = lazyComponent(() => import('./emoji-overlay').then((code) => code.EmojiOverlay));

interface DropdownEmojiProps {
  /**
   * Null shows the badge instead. The value may end in a blank, which is trimmed for display.
   */
  emoji: string | null;
  /** Anybody else sees the emoji and cannot open the list. */
  isOrganizer: boolean;
  onChangeEmoji: (symbol: string | null) => void;
  /**
   * Told whether the title had an emoji at the moment of the click.
   */
  clickEmoji: (hasEmoji: boolean) => void;
}

function TriggerBadge() {
  return (
    <span className={styles.badge} {...getTestIdProps(EMOJI_TEST_IDS.TRIGGER_BADGE)}>
      <Icon24Smile width={20} height={20} {...getTestIdProps(EMOJI_TEST_IDS.ICON)} />
    </span>
  );
}

export function DropdownEmoji({ emoji, isOrganizer, onChangeEmoji, clickEmoji }: DropdownEmojiProps) {
  const [isOpen, setIsOpen] = useState(false);
  useBackToClose(isOpen, () => setIsOpen(false));

  const handleShownChange = (isShown: boolean) => {
    // Comes before the check of isOrganizer, so a click by somebody who cannot open the list is
    // reported too.
    if (isShown) clickEmoji(emoji !== null);
    if (!isShown || !isOrganizer) return setIsOpen(false);
    // The list is placed and given the focus as it opens, so its code must be there by then. Who writes in a field
    // meanwhile would go on writing in the list.
    const { activeElement } = document;
    // If the focus has moved while the code was loading, the comparison gives false and the list
    // stays closed until the next click.
    void EmojiOverlay.preload().then(() => setIsOpen(document.activeElement === activeElement));
  };
  // Null removes the emoji.
  const choose = (symbol: string | null) => {
    onChangeEmoji(symbol);
    setIsOpen(false);
  };

  return (
    <div {...getTestIdProps(EMOJI_TEST_IDS.EMOJI)}>
      <Popover
        shown={isOpen}
        onShownChange={handleShownChange}
        usePortal={false}
        offsetByMainAxis={0}
        offsetByCrossAxis={12}
        role="dialog"
        aria-label={formatMessage(messages.emoji)}
        content={<EmojiOverlay onChoose={choose} />}
      >
        <button
          type="button"
          className={styles.trigger}
          aria-label={`${formatMessage(messages.emoji)} ${emoji ?? ''}`.trim()}
          aria-disabled={!isOrganizer}
        >
          {emoji ? (
            <span {...getTestIdProps(EMOJI_TEST_IDS.SELECTED)}>{emoji.trim()}</span>
          ) : (
            <TriggerBadge />
          )}
        </button>
      </Popover>
    </div>
  );
}
