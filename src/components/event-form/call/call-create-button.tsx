/*
 * Offers the making of a call link as a button, a menu or both. The button appears when there is a
 * default provider and uses it at once; the menu appears when there is more than one option and
 * passes on the one chosen. With several options and no default the menu stands alone and takes
 * over the label, and with no options neither is drawn.
 */
import { useState } from 'react';
import { FixedObjectSelect } from '@/components/controls';
import type { CallProvider } from '@/config';
import { formatMessage } from '@/foundation/messages';
import { Button } from '@/kit';
import { Icon24More } from '@/kit/icons';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './call.module.css';
import { type CallOption, getDefaultProvider } from './call-providers';
import { messages } from './messages';

export interface CallCreateButtonProps {
  options: readonly CallOption[];
  selectedMethod: CallProvider | null;
  label: string;
  onCreateClick: (provider: CallProvider) => void;
  onMenuOpen: () => void;
}

export function CallCreateButton({
  options,
  selectedMethod,
  label,
  onCreateClick,
  onMenuOpen,
}: CallCreateButtonProps) {
  // A single option is the default whatever was remembered. With two options the remembered one is
  // used if it is among them; otherwise this is undefined and the menu has to do.
  const provider = getDefaultProvider(options, selectedMethod);
  // The select is a menu: it starts afresh after each choice, so that the same one can be made again.
  const [choices, setChoices] = useState(0);
  const choose = ({ value }: CallOption) => {
    // The count is the select's key, so going from 0 to 1 makes React drop the old select together
    // with its chosen value and mount a new one.
    setChoices(choices + 1);
    onCreateClick(value);
  };

  return (
    <div className={styles.create}>
      {provider && (
        <Button
          type="button"
          mode="tertiary"
          size="l"
          className={styles.createButton}
          onClick={() => onCreateClick(provider)}
          {...getTestIdProps('create-call-url-button')}
        >
          {label}
        </Button>
      )}
      {options.length > 1 && (
        <FixedObjectSelect
          key={choices}
          isFlush
          className={provider ? styles.more : styles.menu}
          options={options}
          getOptionValue={({ value }) => value}
          optionsStyle="large"
          popupDirection="bottom-end"
          icon={provider ? <Icon24More /> : <span />}
          placeholder={provider ? undefined : label}
          aria-label={provider ? formatMessage(messages.chooseProvider) : label}
          containerTestId="call-options-select"
          optionsTestIdPrefix="calls"
          onChange={choose}
          onMenuOpen={onMenuOpen}
        />
      )}
    </div>
  );
}
