/*
 * Ties the id of a settings tab to its lazily loaded component, its title and its names for
 * statistics. Component and title are looked up through SETTINGS_PAGES, so an id without a page
 * there gives undefined or the common title, not an error.
 */
import type { ComponentType } from 'react';
import { formatMessage } from '@/foundation/messages';
import { lazyComponent } from '@/shell/lazy';
import { SETTINGS_PAGES, type SettingsPageId, type SettingsTabId } from '@/ui/state';
import { messages } from './messages';

/**
 * Being a full Record, it fails to compile when a page id has no component. The import sits inside
 * the function, so a section's code is not requested until that function runs.
 */
const SECTION_COMPONENTS: Record<SettingsPageId, ComponentType> = {
  'apperance-settings': lazyComponent(
    async () => (await import('./sections/appearance-settings')).AppearanceSettings,
  ),
  'general-settings': lazyComponent(
    async () => (await import('./sections/general-settings')).GeneralSettings,
  ),
  'public-calendars-settings': lazyComponent(
    async () => (await import('./sections/public-calendars-settings')).PublicCalendarsSettings,
  ),
  'timezone-settings': lazyComponent(
    async () => (await import('./sections/timezone-settings')).TouchTimezoneSettings,
  ),
};

/**
 * 'timezone-settings' has no entry, so its choice yields undefined and callers must allow for
 * that.
 */
const STAT_NAMES: Partial<Record<SettingsTabId, string[]>> = {
  'apperance-settings': ['themes-settings'],
  'general-settings': ['main-settings'],
  'public-calendars-settings': ['public-calendars-settings'],
};

export function getSettingsSectionComponent(tab: SettingsTabId): ComponentType | undefined {
  const page = SETTINGS_PAGES.get(tab);
  return page && SECTION_COMPONENTS[page.id];
}

export function getSettingsSectionTitle(tab: SettingsTabId): string {
  return SETTINGS_PAGES.get(tab)?.title ?? formatMessage(messages.title);
}

export function getSettingsSectionStatNames(tab: SettingsTabId): string[] | undefined {
  return STAT_NAMES[tab];
}
