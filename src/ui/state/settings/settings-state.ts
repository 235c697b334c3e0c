/*
 * Keeps whether the settings are open and on which tab, in step with the address. Choosing a tab
 * resolves it to one that exists, navigates if needed, and then the listener at the end opens the
 * settings there.
 */
import { getAppSource } from '@/config';
import { IS_TOUCH, SETTINGS_ACTIVE_TAB_SEARCH_PARAM } from '@/config/constants';
import { getDefaultSettingsTab, SETTINGS_TAB_OPEN } from '@/config/settings-tab';
import { createGlobalAction, createGlobalState, defineActionsOf } from '@/foundation/state';
import { NavigationService, routes } from '@/navigation';
import { SETTINGS_PAGES, type SettingsTabId } from './settings-tabs';

export const settingsState = createGlobalState<{ isOpen: boolean; activeTab: SettingsTabId }>(
  'calendar/settings',
  { isOpen: false, activeTab: SETTINGS_TAB_OPEN },
);

/**
 * An id without an enabled page falls back to the first page, so "help", which is an action, lands
 * there too. With no pages at all the result is `SETTINGS_TAB_OPEN`.
 */
function resolveTab(wanted: string): SettingsTabId {
  if (wanted === SETTINGS_TAB_OPEN) return wanted;
  const [firstPage] = SETTINGS_PAGES.values();
  return (SETTINGS_PAGES.get(wanted) ?? firstPage)?.id ?? SETTINGS_TAB_OPEN;
}

export const setSettingsActiveTab = createGlobalAction(
  `${settingsState.name}/setSettingsActiveTab`,
  async ({ activeTab, theme }: { activeTab?: string | null; theme?: string | null }) => {
    const tab = resolveTab(activeTab || getDefaultSettingsTab());
    const navigation = NavigationService.get();
    // Skips the navigation when the address already names the tab; the action still fulfils, so
    // the settings open.
    if (tab === navigation.getSearchParam(SETTINGS_ACTIVE_TAB_SEARCH_PARAM)) return tab;
    if (IS_TOUCH) {
      await navigation.navigate(
        routes.settings.getLocation({ activeTab: tab, theme, source: getAppSource() }),
      );
    } else {
      await navigation.setSearchParams({ [SETTINGS_ACTIVE_TAB_SEARCH_PARAM]: tab });
    }
    return tab;
  },
);

/**
 * Leaves the tab and the address as they are.
 */
export const setSettingsIsOpen = defineActionsOf(settingsState)(
  'setSettingsIsOpen',
  (_state, isOpen: boolean) => ({ isOpen }),
);

// Waits for success, so a failed navigation does not open the settings.
settingsState.on(setSettingsActiveTab.fulfilled, ({ payload: activeTab }) => {
  settingsState.set(() => ({ isOpen: true, activeTab }));
});
