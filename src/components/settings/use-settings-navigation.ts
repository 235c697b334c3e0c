import { useEffect } from 'react';
import { useNavigate, useSearchParams } from 'react-router';
import { getAppSource } from '@/config';
import { OPEN_IN_NEW_WEBVIEW_ENABLED, SETTINGS_ACTIVE_TAB_SEARCH_PARAM } from '@/config/constants';
import { SETTINGS_TAB_OPEN } from '@/config/settings-tab';
import { useGlobalState, useLatestCallback } from '@/foundation/state/react';
import { hasUnsaved, isFirstPage, routes } from '@/navigation';
import { MailCoreBridge } from '@/storage/bridge';
import { useSteering } from '@/ui/modals';
import {
  SETTINGS_TAB_IDS,
  type SettingsTabId,
  setSettingsActiveTab,
  setSettingsIsOpen,
  setSidebarOpen,
  settingsState,
} from '@/ui/state';
import { useAppearance } from '@/ui/theme';

/** Only a pop-up of the settings closes with them; in the calendar's own web view its sidebar comes next. */
export function closesWithSettings(activeTab: string | null): boolean {
  return activeTab === SETTINGS_TAB_OPEN && OPEN_IN_NEW_WEBVIEW_ENABLED && isFirstPage();
}

function useTabParam(): string | null {
  return useSearchParams()[0].get(SETTINGS_ACTIVE_TAB_SEARCH_PARAM);
}

export function useSettingsState() {
  const [{ isOpen, activeTab }] = useGlobalState(settingsState);
  return { isOpen, activeTab };
}

export function useSettingsNavigation() {
  const navigate = useNavigate();
  const theme = useAppearance();
  const tabParam = useTabParam();
  const steer = useSteering();

  const openSettings = useLatestCallback(
    (activeTab: SettingsTabId) => void setSettingsActiveTab({ activeTab, theme }),
  );

  function closeSettings(): void {
    void setSettingsIsOpen(false);
    void navigate(routes.root.getLocation(getAppSource(), theme));
  }

  function backSettings(): void {
    const isAsked = hasUnsaved();
    steer(() => {
      // Without a question the native side closes it by itself.
      if (isAsked && closesWithSettings(tabParam)) MailCoreBridge.get().closePopup();
      if (tabParam === SETTINGS_TAB_OPEN) {
        closeSettings();
        setSidebarOpen(true);
      } else {
        openSettings(SETTINGS_TAB_OPEN);
      }
    });
  }

  return { openSettings, closeSettings, backSettings };
}

/** The address says which section is open, so that a reload or a link leads to the same one. */
export function useOpenSettingsFromUrl(): void {
  const { openSettings } = useSettingsNavigation();
  const tabParam = useTabParam();

  useEffect(() => {
    const tab = SETTINGS_TAB_IDS.find((id) => id === tabParam);
    if (tab) openSettings(tab);
  }, [tabParam, openSettings]);
}

/** An address that names no section gives way to that of the list. */
export function useSettingsRedirect(): void {
  const navigate = useNavigate();
  const theme = useAppearance();
  const hasTab = Boolean(useTabParam());

  useEffect(() => {
    if (!hasTab)
      void navigate(routes.settings.getLocation({ theme, source: getAppSource() }), { replace: true });
  }, [hasTab, theme, navigate]);
}
