/*
 * Renders the settings button, the help button and the build version, each behind its own
 * configuration flag. With all three off, the empty group element is still rendered. Settings open
 * through `useSteering`, while help opens its link straight from the click.
 */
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

/**
 * Runs as the callback handed to `steer`, so the statistic is sent when that callback runs and not
 * at the click itself.
 */
function openSettings(): void {
  getVexor().sendToVexor('settings_click');
  // The appearance is read at this moment, so the settings start from the theme in use now rather
  // than the one at render.
  void setSettingsActiveTab({ theme: selectAppearance() });
}

function openHelp(): void {
  getVexor().send('help-button-click');
  // Called directly in the click handler, after the statistic.
  openLink(CALENDAR_HELP_URL);
}

/** The rows under the calendars. */
export function SidebarCommands() {
  const steer = useSteering();
  return (
    <div className={styles.group}>
      {SETTINGS_ENABLED && (
        <CellButton
          before={<Icon24Settings />}
          onClick={() => steer(openSettings)}
          {...getTestIdProps(SETTINGS_TEST_IDS.OPEN_BUTTON)}
        >
          {formatMessage(messages.settings)}
        </CellButton>
      )}
      {ENABLE_CALENDAR_HELP_BUTTON && (
        <CellButton before={<Icon24Question />} onClick={openHelp} {...getTestIdProps('help-button')}>
          {formatMessage(messages.help)}
        </CellButton>
      )}
      {SHOW_APP_VERSION && (
        <AppFootnote secondary title={BUILD_VERSION} className={styles.version}>
          {BUILD_VERSION}
        </AppFootnote>
      )}
    </div>
  );
}
