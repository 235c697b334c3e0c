import type { ReactNode } from 'react';
import {
  BUILD_VERSION,
  CALENDAR_HELP_URL,
  ENABLE_CALENDAR_HELP_BUTTON,
  SETTINGS_ENABLED,
  SHOW_APP_VERSION,
} from '@/config/constants';
import { formatMessage } from '@/foundation/messages';
import { CellButton } from '@/kit';
import { Icon24Question, Icon24Settings } from '@/kit/icons';
import { getVexor } from '@/telemetry/radar';
import { AppFootnote } from '@/ui/elements';
import { openLink } from '@/ui/links';
import { useSteering } from '@/ui/modals';
import { SETTINGS_TEST_IDS, setSettingsActiveTab } from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import { selectAppearance } from '@/ui/theme';
import { messages } from './messages';
import styles from './sidebar-commands.module.css';

function openSettings(): void {
  getVexor().sendToVexor('settings_click');
  void setSettingsActiveTab({ theme: selectAppearance() });
}

function openHelp(): void {
  getVexor().send('help-button-click');
  openLink(CALENDAR_HELP_URL);
}

/** The rows under the calendars. */
export function SidebarCommands() {
  return (
    <div className={styles.group}>
      {SETTINGS_ENABLED && <SettingsButton />}
      {ENABLE_CALENDAR_HELP_BUTTON && <HelpButton />}
      {SHOW_APP_VERSION && <AppVersion />}
    </div>
  );
}

function SettingsButton() {
  const steer = useSteering();
  return (
    <SidebarButton
      icon={<Icon24Settings />}
      text={formatMessage(messages.settings)}
      testId={SETTINGS_TEST_IDS.OPEN_BUTTON}
      onClick={() => steer(openSettings)}
    />
  );
}

function HelpButton() {
  return (
    <SidebarButton
      icon={<Icon24Question />}
      text={formatMessage(messages.help)}
      testId="help-button"
      onClick={openHelp}
    />
  );
}

function AppVersion() {
  return (
    <AppFootnote secondary title={BUILD_VERSION} className={styles.version}>
      {BUILD_VERSION}
    </AppFootnote>
  );
}

interface SidebarButtonProps {
  icon: ReactNode;
  text: string;
  testId: string;
  onClick: () => void;
}

function SidebarButton({ icon, text, testId, onClick }: SidebarButtonProps) {
  return (
    <CellButton before={icon} onClick={onClick} {...getTestIdProps(testId)}>
      {text}
    </CellButton>
  );
}
