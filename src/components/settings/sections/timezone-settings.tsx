import { type ChangeEvent, useEffect, useState } from 'react';
import { setSearchBy, setTimezone, useCurrentUser } from '@/client/models';
import { noop } from '@/foundation/functions';
import { formatMessage } from '@/foundation/messages';
import { useGlobalState } from '@/foundation/state/react';
import { CustomSelect, CustomSelectOption } from '@/kit';
import { declineDeviceTimezone } from '@/shell/touch';
import { getVexor } from '@/telemetry/radar';
import { useBackToCloseList } from '@/ui/native';
import { useDebouncedCallback } from '@/ui/screen';
import { getTimezoneLabel, SETTINGS_TEST_IDS, type TimezoneOption, timezoneSettingsState } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import { GeneralSettingsItem, TouchSettingsItem } from './settings-items';

const SEARCH_DELAY_MS = 500;

/** The store reports a search that has failed. */
const search = (text: string) => void setSearchBy(text).catch(noop);

function changeZone({ value, regionName, timezone }: TimezoneOption): void {
  const current = timezoneSettingsState.get();
  getVexor().send('select_timezone_settings', {
    dwh: {
      current_region_name: current.regionName,
      current_timezone: current.timezone,
      new_region_name: regionName,
      new_timezone: timezone,
    },
  });
  // Whoever chooses a zone is not to be asked at once whether the device's would be better.
  declineDeviceTimezone().catch(noop);
  // The action itself tells the user of a failure.
  setTimezone({ regionID: value, regionName, timezone }).catch(noop);
}

function TimezoneSettings() {
  const [{ options, hasSearchFailed, isLoading, regionID, regionName, timezone }] =
    useGlobalState(timezoneSettingsState);
  const [phase, setPhase] = useState<'open' | 'closing' | 'closed'>('closed');
  const setIsOpen = useBackToCloseList();
  const searchSoon = useDebouncedCallback(search, SEARCH_DELAY_MS);

  // The account's zone reaches the store with the user.
  useCurrentUser();

  const open = () => {
    getVexor().send('timezone-settings');
    setPhase('open');
    setIsOpen(true);
    search('');
  };

  const choose = ({ target }: ChangeEvent<HTMLSelectElement>) => {
    const option = options.find(({ value }) => value === Number(target.value));
    if (option) changeZone(option);
  };

  // The select tells of a choice after it has closed, and would drop it if its value came back first.
  useEffect(() => {
    if (phase !== 'closing') return;
    searchSoon.cancel();
    // Unless a new zone is being saved: it is among those found last.
    if (setTimezone.activeList.length === 0) search(regionName ?? '');
    setPhase('closed');
  }, [phase, regionName, searchSoon]);

  const choices = options.map(({ value, label, description }) => ({ value, label, description }));
  // The last search may not have found the current city, or have failed; the closed field names it all the same.
  if (phase === 'closed' && regionID && timezone && !options.some(({ value }) => value === regionID))
    choices.push({
      value: regionID,
      label: getTimezoneLabel(timezone, regionName ?? timezone),
      description: undefined,
    });

  return (
    <CustomSelect
      searchable
      multiline
      filterFn={false}
      options={choices}
      value={phase === 'closed' ? String(regionID ?? '') : ''}
      fetching={isLoading}
      placeholder={formatMessage(messages.cityPlaceholder)}
      emptyText={formatMessage(hasSearchFailed ? messages.citiesNotLoaded : messages.noCities)}
      aria-label={formatMessage(messages.timezone)}
      popupDirection="bottom"
      labelTextTestId={SETTINGS_TEST_IDS.TIMEZONE_SELECT_LABEL}
      renderOption={({ option, ...rest }) => (
        <CustomSelectOption
          {...rest}
          description={option.description}
          {...getTestIdProps(`${SETTINGS_TEST_IDS.TIMEZONE_SELECT_OPTION}-${option.label}`)}
        />
      )}
      onOpen={open}
      onInputChange={({ target }) => searchSoon(target.value)}
      onChange={choose}
      onClose={() => {
        setPhase('closing');
        setIsOpen(false);
      }}
      {...getTestIdProps(SETTINGS_TEST_IDS.TIMEZONE_SELECT)}
    />
  );
}

export function Timezone() {
  return (
    <GeneralSettingsItem title={formatMessage(messages.timezone)} testId={SETTINGS_TEST_IDS.TIMEZONE_CONTENT}>
      <TimezoneSettings />
    </GeneralSettingsItem>
  );
}

export function TouchTimezoneSettings() {
  return (
    <TouchSettingsItem testId={SETTINGS_TEST_IDS.TIMEZONE_CONTENT}>
      <TimezoneSettings />
    </TouchSettingsItem>
  );
}
