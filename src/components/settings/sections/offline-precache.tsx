/*
 * Draws the offline part of the settings: an optional switch for the offline mode, two fields for
 * the past and future months to keep, and a save button. Typed text passes through
 * readTypedOffset, and an accepted value goes to the state of usePrecacheSettings; it is stored
 * only when the button calls save. The switch is independent of that button and acts on the
 * network status at once.
 */
import { type ChangeEvent, useId, useState } from 'react';
import { networkStatus, useIsOffline } from '@/client/network';
import {
  FOUNDATION_MAX_PRECACHE_OFFSET,
  FOUNDATION_MIN_PRECACHE_OFFSET,
  FOUNDATION_PRECACHE_OFFSET_CONFIGURABLE,
  OFFLINE_MODE_SWITCH_ENABLED,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { Button, Input, Switch, Text } from '@/kit';
import { forceNetworkStatus } from '@/offline';
import { AppSubhead, AppText } from '@/ui/elements';
import { SETTINGS_TEST_IDS } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import { readTypedOffset } from './read-typed-offset';
import styles from './sections.module.css';
import { GeneralSettingsItem } from './settings-items';
import { usePrecacheSettings } from './use-precache-settings';

export function OfflinePrecache() {
  const { offsets, isBusy, isComplete, change, save } = usePrecacheSettings();
  // The fields and the button are locked during a load or a save, and permanently when the
  // configuration fixes the period.
  const isDisabled = isBusy || !FOUNDATION_PRECACHE_OFFSET_CONFIGURABLE;

  return (
    <GeneralSettingsItem
      title={formatMessage(messages.offline)}
      testId={SETTINGS_TEST_IDS.GENERAL_OFFLINE_CONTENT}
    >
      {OFFLINE_MODE_SWITCH_ENABLED && <OfflineSwitch />}
      <AppSubhead secondary Component="p">
        {formatMessage(
          FOUNDATION_PRECACHE_OFFSET_CONFIGURABLE ? messages.periodEditable : messages.periodFixed,
        )}
      </AppSubhead>
      <OffsetRow
        label={formatMessage(messages.pastEvents)}
        months={offsets.precachePastOffset}
        disabled={isDisabled}
        testId={SETTINGS_TEST_IDS.GENERAL_OFFLINE_PAST_OFFSET_INPUT}
        onChange={(precachePastOffset) => change({ precachePastOffset })}
      />
      <OffsetRow
        label={formatMessage(messages.futureEvents)}
        months={offsets.precacheFutureOffset}
        disabled={isDisabled}
        testId={SETTINGS_TEST_IDS.GENERAL_OFFLINE_FUTURE_OFFSET_INPUT}
        onChange={(precacheFutureOffset) => change({ precacheFutureOffset })}
      />
      <Button
        size="l"
        mode="primary"
        stretched
        disabled={isDisabled || !isComplete}
        onClick={() => void save()}
        {...getTestIdProps(SETTINGS_TEST_IDS.GENERAL_OFFLINE_SAVE_BUTTON)}
      >
        {formatMessage(messages.save)}
      </Button>
    </GeneralSettingsItem>
  );
}

function OfflineSwitch() {
  const isOffline = useIsOffline();
  // Read from the network status at mount, so an offline mode forced before the section was opened
  // is still known as forced and can be switched off.
  const [isForced, setIsForced] = useState(() => networkStatus.realStatus.forcedState === 'offline');

  const change = ({ target }: ChangeEvent<HTMLInputElement>) => {
    setIsForced(target.checked);
    // The switch is on for offline, hence the inversion: turning it on passes false.
    forceNetworkStatus(networkStatus, !target.checked);
  };

  // The switch shows the actual status rather than the forced one. If the app is offline without
  // having been forced, it is on and locked, because lifting a forced state would not bring the
  // network back.
  return (
    <div className={styles.row}>
      <Text className={styles.rowLabel}>
        {formatMessage(isOffline ? messages.offlineOn : messages.offlineOff)}
      </Text>
      <Switch
        aria-label={formatMessage(messages.offline)}
        checked={isOffline}
        disabled={isOffline && !isForced}
        onChange={change}
        {...getTestIdProps(SETTINGS_TEST_IDS.GENERAL_OFFLINE_MODE_SWITCH)}
      />
    </div>
  );
}

interface OffsetRowProps {
  label: string;
  /**
   * An empty string stands for an emptied field, which is not the same as 0 months.
   */
  months: number | '';
  disabled: boolean;
  testId: string;
  onChange: (months: number | '') => void;
}

function OffsetRow({ label, months, disabled, testId, onChange }: OffsetRowProps) {
  // The row is drawn twice on one page, so each needs an id of its own to tie the label to its
  // input.
  const id = useId();

  const handleTyping = ({ target }: ChangeEvent<HTMLInputElement>) => {
    const typed = readTypedOffset(
      target.value,
      FOUNDATION_MIN_PRECACHE_OFFSET,
      FOUNDATION_MAX_PRECACHE_OFFSET,
    );
    // A refused text never reaches the state, and since the input is controlled it falls back to
    // the previous value. With limits 1 and 12, typing 3 after 1 gives "13", which is refused and
    // leaves 1. Selecting the text on focus lets the 3 replace the 1 instead.
    if (typed !== undefined) onChange(typed);
  };

  return (
    <div className={styles.row}>
      <label htmlFor={id} className={styles.rowLabel}>
        <Text>{label}</Text>
      </label>
      <div className={styles.amount}>
        <div className={styles.months}>
          <Input
            id={id}
            inputMode="numeric"
            value={months}
            disabled={disabled}
            onChange={handleTyping}
            onFocus={({ target }) => target.select()}
            {...getTestIdProps(testId)}
          />
        </div>
        <AppText secondary>{formatMessage(messages.months)}</AppText>
      </div>
    </div>
  );
}
