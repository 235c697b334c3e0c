/*
 * Lists the rows of the settings in two tables, pages that can be a tab and actions that cannot,
 * each cut down to what the flags allow. The tables are built once when the module loads, with
 * their texts already formatted. The id types are derived from the tables, so a new row extends
 * them by itself.
 */
import {
  CALENDAR_HELP_URL,
  IS_TOUCH,
  SETTINGS_APPERANCE_SETTINGS_ENABLED,
  SETTINGS_GENERAL_SETTINGS_ENABLED,
  SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED,
  SETTINGS_HELP_ENABLED,
  SETTINGS_PUBLIC_CALENDARS_ENABLED,
  SETTINGS_SEND_LOGS_ENABLED,
} from '@/config/constants';
import { SETTINGS_TAB_OPEN } from '@/config/settings-tab';
import { formatMessage } from '@/foundation/messages';
import { messages } from './messages';
import { SETTINGS_TEST_IDS } from './settings-test-ids';

/**
 * Wider than the two tables: it also has ids without a row here, such as 'feedback'. A new row
 * must have its id in this list, or `keepEnabled` will not accept it.
 */
export const SETTINGS_TAB_IDS = [
  'apperance-settings',
  'general-settings',
  'calendar-settings',
  'offline-settings',
  'download-mobile-app',
  'feedback',
  'send-logs',
  'help',
  'public-calendars-settings',
  'timezone-settings',
  SETTINGS_TAB_OPEN,
] as const;
export type SettingsTabId = (typeof SETTINGS_TAB_IDS)[number];

/** The query parameter with the path of the open category of public calendars. */
export const PUBLIC_CALENDARS_PATH_PARAM = 'public-clnd-path';

/** A row of the settings. Its screen, icon or command is looked up by the id, where the settings are drawn. */
export interface SettingsRow<Id = SettingsRowId> {
  id: Id;
  title: string;
  testId: string;
  description?: string;
  /** Opens in a new window. */
  href?: string;
}

/**
 * A row whose flag is off arrives as false and is dropped. The map keeps the order of the array,
 * and its keys are plain strings so that an unchecked id, such as one from outside, can be looked
 * up.
 */
function keepEnabled<Id extends SettingsTabId>(
  rows: (SettingsRow<Id> | false)[],
): ReadonlyMap<string, SettingsRow<Id>> {
  return new Map(rows.filter((row) => row !== false).map((row) => [row.id, row]));
}

/**
 * The order matters: the first enabled row is the tab that an unknown id resolves to. With
 * appearance off and general on, that is 'general-settings'.
 */
export const SETTINGS_PAGES = keepEnabled([
  SETTINGS_APPERANCE_SETTINGS_ENABLED && {
    id: 'apperance-settings',
    title: formatMessage(messages.appearance),
    description: formatMessage(messages.appearanceDescription),
    testId: SETTINGS_TEST_IDS.APPERANCE_SETTINGS_BUTTON,
  },
  SETTINGS_GENERAL_SETTINGS_ENABLED && {
    id: 'general-settings',
    title: formatMessage(messages.general),
    description: formatMessage(messages.generalDescription),
    testId: SETTINGS_TEST_IDS.GENERAL_SETTINGS_BUTTON,
  },
  SETTINGS_PUBLIC_CALENDARS_ENABLED && {
    id: 'public-calendars-settings',
    title: formatMessage(messages.publicCalendars),
    description: formatMessage(messages.publicCalendarsDescription),
    testId: SETTINGS_TEST_IDS.PUBLIC_CALENDARS_SETTINGS_BUTTON,
  },
  IS_TOUCH &&
    SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED && {
      id: 'timezone-settings',
      title: formatMessage(messages.timezone),
      testId: SETTINGS_TEST_IDS.TIMEZONE_BUTTON,
    },
]);

/**
 * Kept apart from the pages so that neither id resolves to a tab. Help is left out in the touch
 * app.
 */
export const SETTINGS_ACTIONS = keepEnabled([
  SETTINGS_SEND_LOGS_ENABLED && {
    id: 'send-logs',
    title: formatMessage(messages.sendLogs),
    testId: SETTINGS_TEST_IDS.SEND_LOGS_BUTTON,
  },
  !IS_TOUCH &&
    SETTINGS_HELP_ENABLED && {
      id: 'help',
      title: formatMessage(messages.help),
      href: CALENDAR_HELP_URL,
      testId: SETTINGS_TEST_IDS.HELP_BUTTON,
    },
]);

/**
 * Reads the union of ids back out of a table's type.
 */
type IdOf<Rows> = Rows extends ReadonlyMap<string, SettingsRow<infer Id>> ? Id : never;
export type SettingsPageId = IdOf<typeof SETTINGS_PAGES>;
export type SettingsRowId = SettingsPageId | IdOf<typeof SETTINGS_ACTIONS>;
