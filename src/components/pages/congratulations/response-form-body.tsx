/*
 * Shows a generated congratulation and lets the user switch its length, edit, copy or share it, or
 * ask for another. The text comes in as a prop, while edits stay in local state, and copying and
 * sharing take the edited version. A choice of length goes out through `selectLenght` and a
 * rewrite through the parent's callback; the result of either can come back only as a new `text`.
 */
import { useEffect, useState } from 'react';
import { useWaitingLook } from '@/components/event-form';
import { CONGRATULATIONS_PAGE_RESPONSE_EDITABLE } from '@/config/constants';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { Button, classNames, Text } from '@/kit';
import { Icon24Share } from '@/kit/icons';
import { INITIAL_VIEWPORT_HEIGHT } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import { copyToClipboard } from '@/ui/clipboard';
import { type CongratulationTextLength, useWindowSize } from '@/ui/state';
import { ActionsBar } from './actions-bar';
import { selectLenght } from './congratulation-actions';
import type { CongratulationConfig } from './congratulation-configs';
import { CongratulationKind } from './congratulation-vocabulary';
import styles from './congratulations.module.css';
import { messages } from './messages';
import { SubmitButton } from './submit-button';

/**
 * The tabs appear in this order, and each value is also the key of its label in `messages`.
 */
const LENGTHS: readonly CongratulationTextLength[] = ['short', 'middle', 'long'];

/**
 * Edits are not reported to the parent: no callback here carries a text.
 */
interface ResponseFormBodyProps {
  config: CongratulationConfig;
  selected: CongratulationTextLength;
  text: string;
  loading: boolean;
  onRegenerateClick: () => void;
}

export function ResponseFormBody({
  config: { id, type },
  selected,
  text,
  loading,
  onRegenerateClick,
}: ResponseFormBodyProps) {
  // An edit belongs to the text that it was made on.
  const [edit, setEdit] = useState({ original: text, shown: text });
  // Setting state while rendering makes React render again before it shows anything, so an old
  // edit is never seen with a new text, as it would be for a moment with an effect. The condition
  // ends the loop. Example: 'A' edited to 'A!' is held as original 'A', shown 'A!'; once `text` is
  // 'B', both become 'B'. A result equal to the old text keeps the edit.
  if (edit.original !== text) setEdit({ original: text, shown: text });
  // A window lower than it was at first is taken to mean that the on-screen keyboard is open.
  const hasKeyboard = useWindowSize().height < INITIAL_VIEWPORT_HEIGHT;
  // Not every browser has the Web Share API. Without it the share button is left out, and copying
  // becomes the primary action.
  const canShare = 'share' in navigator;
  const rewriteLook = useWaitingLook({ loading, children: formatMessage(messages.rewrite) });

  // Depends on the type alone: a rewritten text or another length does not count as showing the
  // screen again.
  useEffect(() => getVexor().send('Congratulations_Done_Screen_Show', { dwh: { type } }), [type]);

  const chooseLength = (kind: CongratulationTextLength) => {
    getVexor().send('Congratulations_Kind_Click', { dwh: { kind, type } });
    void selectLenght(kind);
  };

  const copy = () => {
    getVexor().send('Congratulations_Copy_Click', { dwh: { type } });
    void copyToClipboard(edit.shown, {
      text: formatMessage(messages.copied),
      errorText: formatMessage(messages.notCopied),
    });
  };

  // Browsers allow sharing only as a direct result of a user's gesture, so nothing may be awaited
  // between the click and `navigator.share`.
  const share = () => {
    getVexor().send('Congratulations_Send_Click', { dwh: { type } });
    // It rejects when the sheet is closed without a choice.
    navigator.share({ text: edit.shown }).catch(noop);
  };

  return (
    <div className={styles.sheet}>
      <div role="tablist" className={styles.tabs}>
        {LENGTHS.map((length) => (
          <button
            key={length}
            type="button"
            role="tab"
            aria-selected={length === selected}
            className={styles.tab}
            onClick={() => chooseLength(length)}
          >
            <Text weight={length === selected ? '1' : '3'}>{formatMessage(messages[length])}</Text>
          </button>
        ))}
      </div>
      <textarea
        rows={3}
        className={classNames(styles.area, styles.result, hasKeyboard && styles.still)}
        aria-label={formatMessage(messages.text)}
        aria-busy={loading}
        // The text that is on its way takes the place of this one.
        readOnly={loading || !CONGRATULATIONS_PAGE_RESPONSE_EDITABLE}
        value={edit.shown}
        onChange={({ target }) => setEdit({ original: text, shown: target.value })}
      />
      <ActionsBar>
        <div className={styles.pair}>
          <Button size="l" mode="secondary" stretched onClick={onRegenerateClick} {...rewriteLook} />
          <Button size="l" mode={canShare ? 'secondary' : 'primary'} stretched onClick={copy}>
            {formatMessage(messages.copy)}
          </Button>
        </div>
        {canShare && (
          <SubmitButton
            text={formatMessage(id === CongratulationKind.Default ? messages.send : messages.share)}
            Icon={Icon24Share}
            onClick={share}
          />
        )}
      </ActionsBar>
    </div>
  );
}
