/*
 * Renders the form for composing a congratulation: a wish text area, a block of chips, or both, as
 * `enabledFields` of the config says, with the submit button below them. The component holds
 * neither the wish nor the choice of chips. Typing goes out through `setWish` and chip clicks
 * through `clickOnChip`, while the selected chips come back as a prop; submitting and its loading
 * flag belong to the parent.
 */
import { type ChangeEvent, useRef } from 'react';
import { Filter } from '@/components/controls';
import { formatMessage } from '@/foundation/messages';
import { Title } from '@/kit';
import { Icon24Star } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { ActionsBar } from './actions-bar';
import { clickOnChip, setWish } from './congratulation-actions';
import { getCongratulationChips } from './congratulation-chips';
import type { CongratulationConfig } from './congratulation-configs';
import { CongratulationInputMode } from './congratulation-vocabulary';
import styles from './congratulations.module.css';
import { messages } from './messages';
import { SubmitButton } from './submit-button';

interface CreateFormBodyProps {
  config: CongratulationConfig;
  selectedChips: readonly string[];
  loading: boolean;
  onSubmitClick: () => void;
}

export function CongradulationCreateFormBody({
  config,
  selectedChips,
  loading,
  onSubmitClick,
}: CreateFormBodyProps) {
  const { type, enabledFields, enabledFilters, wishPlaceholder, chipsTitle } = config;
  // A ref and not state, as flipping it needs no new render. It lives as long as the mounted
  // component, so the input event goes out once per mount, at the first change.
  const hasTyped = useRef(false);

  // The text area gets no `value`, so the browser keeps what is typed and the wish flows one way,
  // out of the form.
  const changeWish = ({ target }: ChangeEvent<HTMLTextAreaElement>) => {
    if (!hasTyped.current) getVexor().send('Congratulations_Input', { dwh: { type } });
    hasTyped.current = true;
    void setWish(target.value);
  };

  // A kind that is still in `selectedChips` at the click is reported as 'off', one that is absent
  // as 'on'.
  const toggleChip = (kind: string) => {
    getVexor().send('Congratulations_Item_Click', {
      dwh: { type, kind, action: selectedChips.includes(kind) ? 'off' : 'on' },
    });
    void clickOnChip(kind);
  };

  return (
    <div className={styles.sheet}>
      {enabledFields.includes(CongratulationInputMode.DESCRIPTION) && (
        <textarea
          rows={4}
          className={styles.area}
          placeholder={wishPlaceholder}
          aria-label={wishPlaceholder}
          onChange={changeWish}
        />
      )}
      {enabledFields.includes(CongratulationInputMode.CHIPS) && (
        <section aria-label={chipsTitle} className={styles.wishes}>
          <Title level="3" Component="h3">
            {chipsTitle}
          </Title>
          <Filter
            isWrapped
            chips={getCongratulationChips(enabledFilters)}
            selected={selectedChips}
            onChipClick={toggleChip}
          />
        </section>
      )}
      <ActionsBar>
        <SubmitButton
          text={formatMessage(messages.generate)}
          Icon={Icon24Star}
          loading={loading}
          onClick={onSubmitClick}
        />
      </ActionsBar>
    </div>
  );
}
