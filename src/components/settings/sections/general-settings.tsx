/*
 * Stacks the time zone and offline sections, each behind its own config flag; with both flags off
 * an empty container is left.
 */
import {
  FOUNDATION_PRECACHE_SETTING_ENABLED,
  SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED,
} from '@/config/constants';
import { OfflinePrecache } from './offline-precache';
import styles from './sections.module.css';
import { Timezone } from './timezone-settings';

export function GeneralSettings() {
  return (
    <div className={styles.section}>
      {SETTINGS_GENERAL_SETTINGS_TIMEZONE_ENABLED && <Timezone />}
      {FOUNDATION_PRECACHE_SETTING_ENABLED && <OfflinePrecache />}
    </div>
  );
}
