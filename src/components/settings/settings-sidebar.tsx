/*
 * Draws the settings menu: first the rows of SETTINGS_PAGES, which open a section, then those of
 * SETTINGS_ACTIONS, which act on the spot. Both kinds share one item component and differ in the
 * handler they pass and in the section marks. The open tab comes from the shared settings state,
 * so the highlight follows that state and not the click itself.
 */
import type { ReactNode } from 'react';
import { LinkTarget } from '@/foundation/links';
import { CellButton, classNames, Headline } from '@/kit';
import {
  Icon24ChevronRight,
  Icon24Download,
  Icon24Globe,
  Icon24Palette,
  Icon24Question,
  Icon24Settings,
  Icon24Star,
} from '@/kit/icons';
import { AppLogsExporter } from '@/shell/log-export';
import { getVexor } from '@/telemetry/radar';
import { openLink } from '@/ui/links';
import {
  SETTINGS_ACTIONS,
  SETTINGS_PAGES,
  SETTINGS_TEST_IDS,
  type SettingsRow,
  type SettingsRowId,
} from '@/ui/state';
import { getTestIdProps } from '@/ui/test-attributes';
import styles from './settings.module.css';
import { getSettingsSectionStatNames } from './settings-sections';
import { useSettingsNavigation, useSettingsState } from './use-settings-navigation';

/**
 * The full Record makes a new row id a compile error until it gets an icon here.
 */
const ICONS: Record<SettingsRowId, ReactNode> = {
  'apperance-settings': <Icon24Palette />,
  'general-settings': <Icon24Settings />,
  'public-calendars-settings': <Icon24Star />,
  'timezone-settings': <Icon24Globe />,
  'send-logs': <Icon24Download />,
  help: <Icon24Question />,
};

/**
 * Rows without names, such as 'timezone-settings', send nothing.
 */
function countChoice(id: SettingsRowId): void {
  const names = getSettingsSectionStatNames(id);
  if (names) getVexor().sendToVexor(names);
}

/**
 * The two conditions are independent: a row with an href opens it in a new target whatever its id
 * is. Saving the logs is started and not awaited, so the handler returns at once.
 */
function runAction({ id, href }: SettingsRow): void {
  countChoice(id);
  if (id === 'send-logs') void AppLogsExporter.get().saveToFile();
  if (href) openLink(href, LinkTarget.blank);
}

/** The list of the sections, and after them what is done at once. */
export function SettingsSidebar() {
  const { activeTab } = useSettingsState();
  const { openSettings } = useSettingsNavigation();

  // Unlike runAction this changes the active tab, which then comes back through useSettingsState
  // and moves the highlight.
  const openSection = ({ id }: SettingsRow) => {
    openSettings(id);
    countChoice(id);
  };

  return (
    <div className={styles.scroller} {...getTestIdProps(SETTINGS_TEST_IDS.SIDEBAR)}>
      <ul className={styles.list} {...getTestIdProps(SETTINGS_TEST_IDS.SIDEBAR_BOTTOM)}>
        {[...SETTINGS_PAGES.values()].map((row) => (
          <SettingsSidebarItem
            key={row.id}
            row={row}
            isSection
            isActive={row.id === activeTab}
            onChoose={openSection}
          />
        ))}
        {[...SETTINGS_ACTIONS.values()].map((row) => (
          <SettingsSidebarItem key={row.id} row={row} onChoose={runAction} />
        ))}
      </ul>
    </div>
  );
}

/**
 * The flags are left out for action rows, which therefore get neither the chevron nor the active
 * style.
 */
interface SettingsSidebarItemProps {
  row: SettingsRow;
  isSection?: boolean;
  isActive?: boolean;
  onChoose: (row: SettingsRow) => void;
}

/**
 * Hands the whole row back to onChoose, so one handler can serve all rows of its kind without a
 * closure per id in the parent.
 */
function SettingsSidebarItem({ row, isSection, isActive, onChoose }: SettingsSidebarItemProps) {
  return (
    <li className={classNames(isActive && styles.active)}>
      <CellButton
        before={ICONS[row.id]}
        after={isSection && <Icon24ChevronRight className={styles.arrow} />}
        onClick={() => onChoose(row)}
        {...getTestIdProps(row.testId)}
      >
        <Headline Component="span">{row.title}</Headline>
      </CellButton>
    </li>
  );
}
