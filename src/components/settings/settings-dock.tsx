/*
 * Lays out the frame of the settings: a touch header, if the configuration enables it, above a
 * container for the content passed in. The header finds its title and its back action through the
 * settings hooks, so SettingsDock needs only the children and the expanded flag.
 */
import type { ReactNode } from 'react';
import { TOUCH_HEADER_ENABLED } from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { IconButton, Title } from '@/kit';
import { Icon24ArrowLeft } from '@/kit/icons';
import { HeaderStyles } from '@/shell/touch';
import { SETTINGS_TEST_IDS } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { messages } from './messages';
import styles from './settings.module.css';
import { getSettingsSectionTitle } from './settings-sections';
import { useSettingsNavigation, useSettingsState } from './use-settings-navigation';

/**
 * A component of its own, so its hooks run only when the header is enabled.
 */
function SettingsTouchBrowserHeader() {
  const { activeTab } = useSettingsState();
  const { backSettings } = useSettingsNavigation();

  return (
    <header className={HeaderStyles.header} {...getTestIdProps(SETTINGS_TEST_IDS.SETTINGS_TOUCH_HEADER)}>
      <IconButton
        label={formatMessage(messages.back)}
        onClick={backSettings}
        {...getTestIdProps(SETTINGS_TEST_IDS.SETTINGS_TOUCH_HEADER_BACK_BUTTON)}
      >
        <Icon24ArrowLeft />
      </IconButton>
      <Title level="2" Component="h1" className={styles.headerTitle}>
        {getSettingsSectionTitle(activeTab)}
      </Title>
    </header>
  );
}

/**
 * The expanded flag is merely passed on to the DOM. React writes data-expanded as "true" or
 * "false", so the attribute is present in both states and a style has to compare its value.
 */
export function SettingsDock({ isExpanded, children }: { isExpanded: boolean; children: ReactNode }) {
  return (
    <div className={styles.column}>
      {TOUCH_HEADER_ENABLED && <SettingsTouchBrowserHeader />}
      <div
        className={styles.column}
        data-expanded={isExpanded}
        {...getTestIdProps(SETTINGS_TEST_IDS.CONTAINER)}
      >
        {children}
      </div>
    </div>
  );
}
